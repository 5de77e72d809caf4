import { expect, test, vi } from 'vitest';
import { competitionLookOf } from './competition-look';

test('a look depends on competition and sport; an unknown sport looks like motorsport, and is reported once', () => {
  const report = vi.fn();
  vi.stubGlobal('reportError', report);
  const isRider = (uuid: string, sportUuid: string) => competitionLookOf({ uuid, sportUuid }).isRider;
  expect([isRider('zud', 'motorsport'), isRider('juniors', 'zud'), isRider('cars', 'motorsport')]).toEqual([
    true,
    true,
    false,
  ]);
  expect(report).not.toHaveBeenCalled();
  expect([isRider('league', 'football'), isRider('league', 'football')]).toEqual([false, false]);
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('There is no look for football/league'));
});
