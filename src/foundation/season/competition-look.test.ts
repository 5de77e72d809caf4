/*
 * Compares looks by their `hasBikes` alone, and stubs the global `reportError` to see when the
 * fallback look is reported.
 */
import { expect, test, vi } from 'vitest';
import { competitionLookOf } from './competition-look';

test('a look depends on competition and sport; an unknown sport looks like motorsport, and is reported once', () => {
  const report = vi.fn();
  vi.stubGlobal('reportError', report);
  const hasBikes = (uuid: string, sportUuid: string) => competitionLookOf({ uuid, sportUuid }).hasBikes;
  expect([hasBikes('zud', 'motorsport'), hasBikes('juniors', 'zud'), hasBikes('cars', 'motorsport')]).toEqual([
    true,
    true,
    false,
  ]);
  expect(report).not.toHaveBeenCalled();
  // The same uuid twice: the module's set of reported uuids keeps the second call silent, and both
  // get the motorsport look.
  expect([hasBikes('league', 'football'), hasBikes('league', 'football')]).toEqual([false, false]);
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('There is no look for football/league'));
});
