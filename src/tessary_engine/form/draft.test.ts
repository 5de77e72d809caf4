/*
 * Follows a personal draft through a change of session: typed by one user, then kept or deleted
 * depending on how the session ends and who signs in next.
 */
import { expect, test, vi } from 'vitest';
import { setSession } from '../../foundation/store/session';
import { forms } from '../forms';

/** As in a browser, `Object.keys` lists only what is stored. */
const storage: Storage = Object.create({
  getItem: (key: string) => storage[key] ?? null,
  setItem: (key: string, text: string) => void Object.assign(storage, { [key]: text }),
  removeItem: (key: string) => void delete storage[key],
});
// Static imports run before this line, so the test loads the draft module dynamically, once this
// storage is in place.
vi.stubGlobal('sessionStorage', storage);

const setUser = (userId: string | null, isEnded = false) =>
  setSession({ userId, isEnded } as Parameters<typeof setSession>[0]);

test.each([
  ['is kept when a back end ends the session', true, 'ann', 'Pit Lane'],
  ['is deleted when the user signs out', false, 'ann', undefined],
  ['is deleted when another user signs in', true, 'ben', undefined],
])('what users type about themselves %s', async (_, isEnded, nextUser, storedLine) => {
  const { keepDraft, readDraft } = await import('./draft');
  setUser('ann');
  keepDraft('own-address', forms.address, { line1: 'Pit Lane' });
  setUser(null, isEnded);
  // For "ben", the draft outlives the ended session and is deleted only here, as the stored owner
  // is still "ann".
  setUser(nextUser);
  expect(readDraft('own-address', forms.address).line1).toBe(storedLine);
});
