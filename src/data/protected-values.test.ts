/*
 * Encrypts texts with Node's AES and checks that the reader under test returns them unchanged. The
 * reader takes its cipher from a variable shared by the whole module, so the order inside the
 * first test matters: decrypting throws until a `CipherMissing` has resolved its `ready`, and
 * works afterwards.
 */
import { createCipheriv } from 'node:crypto';
import { expect, test } from 'vitest';
import { loadSettings } from '../shared/environment';
import { CipherMissing, protectedValueReader } from './protected-values';

const key = Buffer.from('0123456789abcdef0123456789abcdef');
const settings = (base64: string | undefined, isOn = true) =>
  loadSettings({ VITE_PROTECTED_DATA_KEY: base64, VITE_SETTINGS: `{"options":{"protectedData":${isOn}}}` });

function encrypt(plain: string | Buffer) {
  // The vector must equal the reader's `initVector`, or the first block would decrypt to other
  // text.
  const cipher = createCipheriv('aes-256-cbc', key, Buffer.alloc(16));
  return Buffer.concat([cipher.update(plain), cipher.final()]).toString('base64');
}

test('only texts that are no number are decrypted', async () => {
  const decrypt = protectedValueReader(settings(key.toString('base64')));
  expect(() => decrypt(encrypt('12.5'))).toThrow(CipherMissing);
  await new CipherMissing().ready;
  const prices = '[{"game_period_id":1,"price":"5.5 €"}]';
  expect(decrypt(encrypt(prices))).toBe(prices);
  expect(decrypt(encrypt('12.5'))).toBe('12.5');
  // 0x35 is "5", while 0xff is never valid in UTF-8. The decoder isn't fatal, so it puts U+FFFD
  // there instead of throwing.
  expect(decrypt(encrypt(Buffer.from([0x35, 0xff])))).toBe('5\ufffd');
  for (const value of ['12.5', ' 7 ', '', 7, null, undefined, [1]]) expect(decrypt(value)).toBe(value);
  expect(() => decrypt('no cipher')).toThrow();
});

test('nothing is decrypted when nothing is protected, and a missing or invalid key throws at once', () => {
  expect(protectedValueReader(settings(undefined, false))('c2FuZGJveA==')).toBe('c2FuZGJveA==');
  expect(() => protectedValueReader(settings(undefined))).toThrow('VITE_PROTECTED_DATA_KEY is not set');
  expect(() => protectedValueReader(settings('c2hvcnQ='))).toThrow('must be 32 bytes');
});
