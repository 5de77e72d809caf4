import { expect, test, vi } from 'vitest';
import { competitionLookOf } from './competition-look';

test('a look depends on competition and sport; an unknown sport looks like motorsport, and is reported once', () => {
  const report = vi.fn();
  vi.stubGlobal('reportError', report);
  const placeholder = (uuid: string, sportUuid: string) => competitionLookOf({ uuid, sportUuid }).playerPlaceholder;
  expect([placeholder('zud', 'motorsport'), placeholder('juniors', 'zud'), placeholder('cars', 'motorsport')]).toEqual([
    'rider',
    'rider',
    'driver',
  ]);
  expect(report).not.toHaveBeenCalled();
  expect([placeholder('league', 'football'), placeholder('league', 'football')]).toEqual(['driver', 'driver']);
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('There is no look for football/league'));
});
