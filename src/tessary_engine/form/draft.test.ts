import { expect, test, vi } from 'vitest';
import { setSession } from '../../foundation/session';
import { forms } from '../forms';

/** Its keys are its own, as in a browser. */
const storage: Storage = Object.create({
  getItem: (key: string) => storage[key] ?? null,
  setItem: (key: string, text: string) => void Object.assign(storage, { [key]: text }),
  removeItem: (key: string) => void delete storage[key],
});
vi.stubGlobal('sessionStorage', storage);

const setUser = (userId: string | null, isEnded = false) =>
  setSession({ userId, isEnded } as Parameters<typeof setSession>[0]);

test.each([
  ['is there for who was logged out by a back end', true, 'ann', 'Pit Lane'],
  ['is gone after a log-out', false, 'ann', undefined],
  ['is gone for somebody else', true, 'ben', undefined],
])('what was typed about oneself %s', async (_, isEnded, next, found) => {
  const { keepDraft, readDraft } = await import('./draft');
  setUser('ann');
  keepDraft('own-address', forms.address, { line1: 'Pit Lane' });
  setUser(null, isEnded);
  setUser(next);
  expect(readDraft('own-address', forms.address).line1).toBe(found);
});
