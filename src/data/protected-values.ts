// Deciphers what the back end protects, such as prices. Readers are synchronous, and WebCrypto takes three times as long
// for the thousands of short texts of a players list, so a small cipher does it. It is fetched when the first of them comes.
import type { AppSettings } from '../shared/settings';
import { importPart } from './import-part';

/** Thrown by a reader that meets the first protected value. Once `ready` has come, the same reply can be read. */
export class CipherMissing extends Error {
  // Handed on whole, the library would come with all that it can do.
  readonly ready = importPart(async () => (await import('@noble/ciphers/aes.js')).cbc).then((loaded) => {
    cipher = loaded;
  });
}

let cipher: typeof import('@noble/ciphers/aes.js').cbc | undefined;

const KEY_LENGTH = 32;
const initVector = new Uint8Array(16);

function bytesOf(base64: string): Uint8Array {
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i);
  return bytes;
}

function keyOf(settings: AppSettings): Uint8Array {
  const text = settings.find('options.protectedDataKey', 'text');
  if (!text) throw new Error('"options.protectedData" is on, but VITE_PROTECTED_DATA_KEY is not set');
  const key = /^[A-Za-z0-9+/]+=*$/.test(text) ? bytesOf(text) : undefined;
  if (key?.length !== KEY_LENGTH) throw new Error('VITE_PROTECTED_DATA_KEY must be 32 bytes in base64');
  return key;
}

const isNumberOrBlank = (text: string) => !Number.isNaN(Number(text));

/** Gives a reader of values that may be enciphered. What isn't a text, or reads as a number, is plain already. */
export function protectedValueReader(settings: AppSettings): (value: unknown) => unknown {
  if (!settings.isOptionEnabled('protectedData')) return (value) => value;
  const key = keyOf(settings);
  const decoder = new TextDecoder();
  return (value) => {
    if (typeof value !== 'string' || isNumberOrBlank(value)) return value;
    if (!cipher) throw new CipherMissing();
    try {
      return decoder.decode(cipher(key, initVector).decrypt(bytesOf(value)));
    } catch {
      throw new TypeError('A protected value is not in its cipher');
    }
  };
}
