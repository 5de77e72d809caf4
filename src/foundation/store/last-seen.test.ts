/*
 * Plays a page that is hidden and then starts again: the lists go to a stubbed `localStorage` and
 * are read back by name.
 */
import { expect, test, vi } from 'vitest';
import { keepLastSeen, startFromLastSeen, takeSeenList } from './last-seen';
import { setSession } from './session';

test('if the lists are too long to be stored, the first screenful of each is stored', () => {
  const kept = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    // This stub has no quota and never throws, so the shortening can't come from a failed write.
    setItem: (key: string, text: string) => kept.set(key, text),
  });
  vi.stubGlobal('document', Object.assign(new EventTarget(), { visibilityState: 'hidden' }));
  setSession({ userId: '1' } as Parameters<typeof setSession>[0]);
  const shape = { names: ['name'], kinds: [null], related: [] };
  // Over a million characters in all. The index makes each row distinct, so the check below proves
  // that the first 40 were kept, in order.
  const players = Array.from({ length: 1000 }, (_, index) => [`${index} ${'x'.repeat(1000)}`]);
  keepLastSeen(() => [
    ['players', { shape, rows: players }],
    ['teams', { shape, rows: [['Apex']] }],
  ]);
  document.dispatchEvent(new Event('visibilitychange'));

  startFromLastSeen();
  expect(takeSeenList('players')?.rows).toEqual(players.slice(0, 40));
  expect(takeSeenList('teams')?.rows).toEqual([['Apex']]);
});
