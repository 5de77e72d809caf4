// Decrypts protected values of the back end, such as prices. WebCrypto is asynchronous, which readers aren't, and takes three times as long
// for the thousands of short texts in a list of players. So a small library does it, which is loaded at the first protected value.
import type { AppSettings } from '../shared/settings';
import { importPart } from './import-part';

/** Thrown at the first protected value. Once `ready` has resolved, the reply can be read. */
export class CipherMissing extends Error {
  // Taking only `cbc` lets the build leave out the rest of the library.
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

/** Returns a function that decrypts a value. One that isn't a text, or is a text with a number, is plain already. */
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
