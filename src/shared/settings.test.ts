/*
 * Pins down how two nested maps merge and how a setting is read by its dotted key. The readers
 * share one small map, so absent keys, wrong kinds and paths through a text each show their own
 * outcome.
 */
import { expect, test } from 'vitest';
import { AppSettings, deepMergeMaps } from './settings';

// Null in the base vanishes once something is merged into it, but survives empty overrides, which
// return a plain copy.
test.each([
  [{ a: { b: 1, c: 2 } }, { a: { b: 3 } }, { a: { b: 3, c: 2 } }],
  [{ a: 1 }, { a: null }, { a: 1 }],
  [{ a: null, b: 2 }, { c: 3 }, { b: 2, c: 3 }],
  [{ a: null }, {}, { a: null }],
  [{ a: { b: 1 } }, { a: 5 }, { a: 5 }],
  [{ a: 5 }, { a: { b: 1 } }, { a: { b: 1 } }],
  [{ a: [1, 2] }, { a: [3] }, { a: [3] }],
])('%j merged with %j gives %j', (base, overrides, merged) => {
  expect(deepMergeMaps(base, overrides)).toEqual(merged);
});

test('a setting is read by its dotted key and keeps its kind', () => {
  const settings = new AppSettings(
    { maintenance: false, api: { host: 'https://host' } },
    { version: '1', buildNumber: '1' },
  );
  expect(settings.get('maintenance', 'flag', true)).toBe(false);
  expect(settings.get('api.timeout', 'number', 60)).toBe(60);
  expect(settings.find('api.auth.header', 'text')).toBeUndefined();
  expect(() => settings.get('api.auth.header', 'text')).toThrow('api.auth.header is missing');
  expect(() => settings.get('api.host', 'number')).toThrow('api.host is no number');
  expect(() => settings.find('api.host.name', 'text')).toThrow('leads through');
});
