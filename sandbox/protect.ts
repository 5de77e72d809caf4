// Encrypts what the back end protects, such as prices, with the key from `.env.sandbox`.
import { createCipheriv } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { parseEnv } from 'node:util';

const environment = parseEnv(readFileSync(new URL('../.env.sandbox', import.meta.url), 'utf8'));
export const protectionKey = environment.VITE_PROTECTED_DATA_KEY ?? '';
const key = Buffer.from(protectionKey, 'base64');
const initVector = Buffer.alloc(16);

/** A list or an object becomes JSON first. */
export function protect(value: unknown): string {
  const cipher = createCipheriv('aes-256-cbc', key, initVector);
  const text = typeof value === 'string' ? value : JSON.stringify(value);
  return Buffer.concat([cipher.update(text), cipher.final()]).toString('base64');
}
