/*
 * Checks the order in which `competitionLookOf` falls back, and that a missing look is reported
 * once.
 */
import { expect, test, vi } from 'vitest';
import { competitionLookOf } from './competition-look';

test('a competition looks like itself, else like its sport, else like motorsport, which is reported once', () => {
  const report = vi.fn();
  vi.stubGlobal('reportError', report);
  const placeholder = (uuid: string, sportUuid: string) => competitionLookOf({ uuid, sportUuid }).playerPlaceholder;
  // "juniors" has no look of its own and gets that of "zud", given as its sport.
  expect([placeholder('zud', 'motorsport'), placeholder('juniors', 'zud'), placeholder('cars', 'motorsport')]).toEqual([
    'rider',
    'rider',
    'driver',
  ]);
  expect(report).not.toHaveBeenCalled();
  // The second call finds "league" among the reported ones, which the module keeps.
  expect([placeholder('league', 'football'), placeholder('league', 'football')]).toEqual(['driver', 'driver']);
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('There is no look for football/league'));
});
