// The session when the browser fails to store it, or several tabs disagree. A note is the page's own record of the last sign-in or
// sign-out in this browser.
import { expect, test, vi } from 'vitest';
import { memorySecrets } from '../platform/secrets';
import type { SessionNote } from '../shared/session-info';
import { SessionStore } from './session';

/**
 * Works in place of a read or a write of the secrets. It returns a rejected promise and doesn't
 * throw, so the failure reaches the code that awaits it.
 */
const rejectAsLost = () => Promise.reject(new Error('Connection lost'));

/** A session as it is stored. */
const sessionOf = (id: string, since: number, token = `token of ${id}`) =>
  JSON.stringify({ id, since, headerToken: token, externalHeaderToken: token, isTransient: false });

/**
 * `lastEnd` is 2 in each note, and the cases with an old session turn on it, as such a session has
 * no `since`. One that ends at 2 isn't later than the last known end and counts as signed out. One
 * that ends at 3 is later, so it must come from a newer sign-in.
 */
const noteOf = (userId: string | null, since: number, isEnded = false): SessionNote => ({
  userId,
  since,
  isEnded,
  lastEnd: 2,
});

/** A session as earlier releases stored it, which had no notes: without `since`. */
const oldSession = (end: number) =>
  JSON.stringify({ id: 'ann', headerToken: 'a', isTransient: false, expireAt: new Date(end) });

// In the second column, `undefined` means that nothing is stored, and null that the read fails.
// Where users differ, the later `since` wins: a session of 5 beats a note of 4, but loses to a
// note of 6. `isEnded` is expected where a session is gone without a sign-out by its user.
test.each<
  [string, stored: string | undefined | null, SessionNote | undefined, userId: string | null, isEnded: boolean]
>([
  ['there is no note yet', oldSession(2), undefined, 'ann', false],
  ['an earlier release has stored a sign-in before the last sign-out', oldSession(2), noteOf(null, 6), null, false],
  ['an earlier release has stored a sign-in after the last sign-out', oldSession(3), noteOf(null, 6), 'ann', false],
  ['the note has the same user', sessionOf('ann', 5), noteOf('ann', 5), 'ann', false],
  ['another tab has just stored a sign-in', sessionOf('ann', 5), noteOf(null, 4), 'ann', false],
  ['the sign-out was not stored', sessionOf('ann', 5), noteOf(null, 6), null, false],
  ['a back end has ended the session', sessionOf('ann', 5), noteOf(null, 6, true), null, true],
  ['the sign-in of the next user was not stored', sessionOf('ann', 5), noteOf('ben', 6), null, true],
  ['the browser has lost the session', undefined, noteOf('ann', 5), null, true],
  ['nothing can be read', null, noteOf('ann', 5), null, true],
  ['nothing can be read, and there is no note', null, undefined, null, true],
  ['nothing can be read after a sign-out', null, noteOf(null, 5), null, false],
])('the session at the start when %s', async (_, stored, note, userId, isEnded) => {
  const secrets = memorySecrets();
  await secrets.write('session', stored ?? undefined);
  // The copy replaces only `read`. The store can't read then, while the test still looks into the
  // same secrets through the original object.
  const session = await SessionStore.open(stored === null ? { ...secrets, read: rejectAsLost } : secrets, note);
  expect(session.info).toMatchObject({ userId, isEnded });
  await session.isKept();
  // A session that lost against the note has to leave the secrets too, or a later start could
  // bring its user back.
  expect((await secrets.read('session'))?.includes('ann') ?? false, 'the stored session').toBe(userId !== null);
  // `toBe` compares by identity, so opening the store must keep the very note that it was given,
  // not an equal new one.
  expect(session.note).toBe(note);
});

test('a user stays signed in if nothing can be stored, and the previous one does not come back', async () => {
  const secrets = memorySecrets();
  await secrets.write('session', sessionOf('ann', 5));
  // Keeps the working `write`, to put it back once the test has seen how the session does without
  // it.
  const { write } = secrets;
  secrets.write = rejectAsLost;
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const session = await SessionStore.open(secrets);
  const { state } = session;
  // This sign-out can't be stored, so the secrets still hold Ann's session. The `load` after it
  // reads that text again and must not sign her in.
  await session.reset();
  await session.load();
  expect(session.userId).toBeNull();

  await session.replace({ ...state, id: 'ben' });
  await session.load();
  // `isKept` resolves to false: Ben is signed in, but his session is only in memory.
  expect([session.userId, await session.isKept()]).toEqual(['ben', false]);
  secrets.write = write;
  await session.load();
  expect(session.userId).toBe('ben');

  // The note is one second ahead of the clock, which makes it later than Ben's sign-in. The
  // session takes it over after a timer, so the fake timers are run to the end before the check.
  vi.useFakeTimers();
  session.receiveNote(noteOf(null, Date.now() + 1000));
  await vi.runAllTimersAsync();
  expect(session.info).toMatchObject({ userId: null, isEnded: false, wasChangedElsewhere: true });
  vi.useRealTimers();
});

test('a user can sign in while the store is read, and a closed account is not forgotten', async () => {
  const secrets = memorySecrets();
  const session = await SessionStore.open(secrets);
  // Nobody is signed in here. A `load` that finds no user must still keep what is known of the
  // closed account.
  await session.update({ isClosed: true });
  await session.load();
  expect(session.info.isClosed).toBe(true);

  const { write } = secrets;
  // Slows the writes down by 20 ms, so that the sign-in below is still being stored when `load` is
  // done.
  secrets.write = (...secret) => new Promise((done) => setTimeout(() => done(write(...secret)), 20));
  const loading = session.load();
  const signingIn = session.replace({ ...session.state, id: 'ann', headerToken: 'a', isTransient: false });
  await loading;
  expect(session.userId).toBe('ann');
  await signingIn;
});

// The changes are merged into the state, and the last column is looked for in the stored JSON
// text. That's why it's written without spaces, as `JSON.stringify` does it.
test.each([
  ['the end of the session', { id: null, headerToken: null, isEnded: true }, '"isEnded":true'],
  ['a new sign-in', { id: 'ben', headerToken: 'b', isTransient: false }, '"id":"ben"'],
])('a slow read of the last session does not undo %s', async (_, change, expectedText) => {
  const secrets = memorySecrets();
  await secrets.write('session', sessionOf('ann', 5));
  const session = await SessionStore.open(secrets);
  const { read } = secrets;
  // Reads first and waits afterwards, so the text is already out of date when it's returned.
  secrets.read = async (name) => {
    const text = await read(name);
    await new Promise((done) => setTimeout(done, 20));
    return text;
  };
  const loading = session.load();
  await new Promise((done) => setTimeout(done)); // by now, `load` has read the session, but not returned it
  await session.replace({ ...session.state, isTransient: true, ...change });
  await loading;
  await session.isKept();
  expect(await read('session')).toContain(expectedText);
});

// The first id in each list comes from the tab's own update with the old token. The ids after it
// come from what the tab then finds in the secrets.
test.each([
  ['newer tokens', sessionOf('ann', 5, 'newer'), 'newer', ['ann', 'ann']],
  ['a sign-out', undefined, null, ['ann', null]],
  ['another user, and first reports a sign-out', sessionOf('ben', 6), 'token of ben', ['ann', null, 'ben']],
])('a tab that wakes up with old tokens finds %s', async (_, stored, headerToken, expectedIds) => {
  const secrets = memorySecrets();
  await secrets.write('session', sessionOf('ann', 5));
  const session = await SessionStore.open(secrets);
  await secrets.write('session', stored);
  const ids: (string | null)[] = [];
  session.onChange(({ id }) => ids.push(id));
  await session.update({ headerToken: 'old' });
  await expect.poll(() => session.state.headerToken).toBe(headerToken);
  expect(ids).toEqual(expectedIds);
  // The tab's update must not have replaced what another tab stored: the text has to be exactly
  // the same.
  expect(await secrets.read('session')).toBe(stored);

  await secrets.write('session', sessionOf('ann', 7));
  await session.replace({ ...session.state, id: 'ann', headerToken: 'just given', isTransient: false });
  expect(await secrets.read('session')).toContain('just given'); // a sign-in is always stored
});

test('a user stays signed in if the secrets become unreadable while the app is open', async () => {
  const secrets = memorySecrets();
  await secrets.write('session', sessionOf('ann', 5));
  const session = await SessionStore.open(secrets);
  // A failed read isn't the same as an empty store. If it were taken for one, a passing failure
  // would sign the user out.
  secrets.read = rejectAsLost;
  await session.load();
  expect(session.userId).toBe('ann');
});

test('even with slow reads, a tab takes over the last of two changes from elsewhere, and stores its own', async () => {
  const secrets = memorySecrets();
  await secrets.write('session', sessionOf('ann', 5));
  let notify = () => {};
  const session = await SessionStore.open({
    ...secrets,
    async read(name) {
      const text = await secrets.read(name);
      await new Promise((done) => setTimeout(done, 20));
      return text;
    },
    onOtherWrite: (listener) => {
      notify = listener;
    },
  });
  // Reads take 20 ms and the second notice comes after about 5, while the first token is still on
  // its way. The tab has to read once more, or it would stay with `new`.
  for (const token of ['new', 'newer']) {
    await secrets.write('session', sessionOf('ann', 5, token));
    notify();
    await new Promise((done) => setTimeout(done, 5)); // the token is being read
  }
  await expect.poll(() => session.state.headerToken).toBe('newer');

  const loading = session.load();
  await new Promise((done) => setTimeout(done, 5));
  // Ben signs in while Ann's session is being read. Her late text must not make the tab take its
  // own state for the outdated one, or the update below would not be stored.
  await session.replace({ ...session.state, id: 'ben' });
  await loading;
  await session.update({ headerToken: 'own' });
  expect(await secrets.read('session')).toContain('own');
});

test('a suspension in another tab is known here, even if the note of that tab arrives first', async () => {
  const secrets = memorySecrets();
  await secrets.write('session', sessionOf('ann', 5));
  const session = await SessionStore.open(secrets);
  const reported: unknown[] = [];
  session.onChange(({ id, isSuspended }) => reported.push([id, isSuspended]));
  // The suspension is in the secrets before the note arrives. The note alone tells of a sign-out,
  // so listeners must not hear of that without the suspension.
  await secrets.write('session', JSON.stringify({ ...JSON.parse(sessionOf('ann', 5)), isSuspended: true }));
  session.receiveNote(noteOf(null, 6));
  await session.load();
  await secrets.write('session', JSON.stringify({ isSuspended: true }));
  await session.load();
  expect(reported).toEqual([
    ['ann', true],
    [null, true],
  ]);
});

test('an open withdrawal is kept if a back end ends the session, also over a restart', async () => {
  const secrets = memorySecrets();
  await secrets.write('session', sessionOf('ann', 5));
  const session = await SessionStore.open(secrets);
  const { state } = session;
  const withdrawal = { userId: 'ann', amount: 2000, since: 5, isRequested: true, isUncertain: true };
  await session.update({ withdrawal });
  await session.reset({ isEnded: true });
  const next = await SessionStore.open(secrets);
  // The withdrawal belongs to Ann, so it's hidden while nobody is signed in. It's still stored,
  // and shows up again when she returns.
  expect(next.info.withdrawal).toBeNull();
  await next.replace(state);
  expect(next.info.withdrawal).toEqual(withdrawal);
});
