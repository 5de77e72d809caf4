// Signing in and out against the sandbox, over HTTP as the app does.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Sandbox } from '../../sandbox/client';
import { protectionKey } from '../../sandbox/protect';
import { memoryDatabase } from '../database/node';
import { allUsers } from '../database/scope';
import { entities, select, tables } from '../models/entities';
import { memorySecrets, type SecretStore } from '../platform/secrets';
import { shiftClock } from '../shared/clock';
import { loadSettings } from '../shared/environment';
import { AdapterError, failureCodes, isUnanswered } from '../shared/errors';
import { gameCalls } from './calls/game-calls';
import { createServices } from './create-services';
import { fetchAndStore } from './fetch-and-store';
import { forgetLastUser, forgetUser } from './forget-user';
import { loadLaterOperations, type OperationName, operations } from './operations';
import { reads } from './reads';
import { load, type StoreRead } from './reads/read';
import type { Services } from './services';
import { SessionStore } from './session';

// `operate` looks operations up by name, so the ones that load later have to be there before the
// first test runs.
await loadLaterOperations();

/**
 * The capital and the space at the end are deliberate: the account is expected to have the address
 * in lower case and without the space.
 */
const driver = { email: 'Driver@example.com ', password: 'pole-position' };
const rival = { email: 'rival@example.com', password: 'pole-position' };

let sandbox: Sandbox;
let secrets: SecretStore;
let services: Services;

/** Starts the app with the secrets of earlier runs. */
async function start(moreSettings = {}) {
  // Reads the shared `secrets` and `sandbox` at the time of the call. A second call in a test is
  // therefore a restart: the same secrets, with new services around them.
  const settings = loadSettings({
    VITE_API_HOST: `${sandbox.url}/game`,
    VITE_ACCOUNT_API_HOST: `${sandbox.url}/account`,
    VITE_APP_UID: 'test'.padEnd(43, '-'),
    VITE_PROTECTED_DATA_KEY: protectionKey,
    VITE_SETTINGS: JSON.stringify(moreSettings),
  });
  return createServices({
    settings,
    database: await memoryDatabase(tables),
    session: await SessionStore.open(secrets),
  });
}

/**
 * Passes the current `services`, so after a restart the same helper works with the new ones. The
 * cast is needed because TypeScript can't match the arguments to an operation whose name is still
 * generic.
 */
const operate = <Name extends OperationName>(name: Name, args: Parameters<(typeof operations)[Name]>[0]) =>
  (operations[name] as (args: unknown, services: Services) => ReturnType<(typeof operations)[Name]>)(args, services);

const receivedRequests = async () => (await sandbox.requests()).map(({ method, path }) => `${method} ${path}`);
/**
 * The sandbox's first mail is taken as the latest. The token is the last part of its link, or an
 * empty text if there is no mail or no link.
 */
const lastLink = async () => (await sandbox.mails())[0]?.link?.split('/').at(-1) ?? '';

/** Refetches a read, and resolves to its rows. */
const readNow = (name: 'account' | 'accountAddress' | 'accountUser' | 'devices') =>
  load(reads[name] as unknown as StoreRead<null, Record<string, unknown>>, null, services, 'neverUseCache');

// The order matters: `start` needs the address of the sandbox and the secrets.
beforeEach(async () => {
  sandbox = await Sandbox.start();
  secrets = memorySecrets();
  services = await start();
});
// Some tests leave fake timers or a shifted clock behind, also when they fail halfway. Both are
// reset before the next test.
afterEach(async () => {
  vi.useRealTimers();
  shiftClock(0);
  await sandbox.stop();
});

test('a user is still signed in to both back ends after a restart', async () => {
  await operate('signIn', driver);
  services = await start();
  expect(services.session.info).toMatchObject({ userId: 'u1', isSuspended: false });
  // The info is searched as text, so a token would be found however deep it were nested.
  expect(JSON.stringify(services.session.info)).not.toMatch(/game-|jwt-/);
  expect(await readNow('account')).toMatchObject([{ id: 'u1', email: 'driver@example.com' }]);
  // The account read above has tried the session with the account service, and this request tries
  // it with the game.
  await services.remote.send(gameCalls.settings(season));
});

test('no token is in the cached session and account, nor among the requests in the sandbox', async () => {
  await operate('signIn', driver);
  await readNow('account');
  const rows = await Promise.all(
    (['sessions', 'accounts', 'cacheEntries'] as const).map((name) =>
      services.database.read(select(name, services.user(), {})),
    ),
  );
  // Makes sure that there is a cached session to search. Without a row, the checks below would
  // pass without proving anything.
  expect(rows[0]).toHaveLength(1);
  const { headerToken, externalHeaderToken } = services.session.state;
  for (const text of [JSON.stringify(rows), JSON.stringify(await sandbox.requests())]) {
    for (const secret of [headerToken, externalHeaderToken, driver.password]) expect(text).not.toContain(secret);
  }
});

test('signing out ends the session even if the server fails, and the next user sees nothing of the last one', async () => {
  await operate('signIn', driver);
  await readNow('account');
  await operate('transactions', { pages: 1 });
  // The back end refuses to end the session. The user must be signed out here all the same, with
  // the tokens gone from memory and from the secrets.
  await sandbox.fail({ path: '/sessions/current', status: 500 });
  await operate('signOut', {});
  expect(services.session.state).toMatchObject({ id: null, headerToken: null, externalHeaderToken: null });
  expect(await secrets.read('session')).toBeUndefined();
  // Polled, since the sign-out doesn't have to wait for the back end before it resolves.
  await expect.poll(receivedRequests).toContain('DELETE /game/sessions/current');

  await operate('signIn', rival);
  expect((await operate('transactions', { pages: 1 })).items).toEqual([]);
  expect(await services.database.read(select('addresses', services.user(), {}))).toEqual([]);
});

/**
 * Tests further up use this constant too. That works because their callbacks run after the whole
 * module has been evaluated.
 */
const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };

/** The whole cache, with one text for each table. */
const cachedTables = () =>
  Promise.all(
    (Object.keys(entities) as (keyof typeof entities)[]).map(async (name) =>
      JSON.stringify([name, await services.database.read(select(name, { userId: null, ofUser: allUsers, ...season }))]),
    ),
  );

test('a sign-out is stored before the cache is cleared', async () => {
  await operate('signIn', driver);
  // The spy only watches: the real `forget` still runs.
  const forget = vi.spyOn(services.database, 'forget');
  const write = secrets.write.bind(secrets);
  let isStored = false;
  // Looks at the end of a slow write whether the clearing has already begun. If it has, the check
  // throws before `isStored` is set, so the test fails even if the session store catches the
  // error.
  secrets.write = async (...secret) => {
    await new Promise((done) => setTimeout(done, 20));
    expect(forget).not.toHaveBeenCalled();
    await write(...secret);
    isStored = true;
  };
  await operate('signOut', {});
  expect(isStored).toBe(true);
  await expect.poll(() => forget).toHaveBeenCalled();
});

test('a sign-out deletes all personal data, and a tab that wakes up late deletes nothing of the next user', async () => {
  const slot = { ...season, slot: 1, type: 'team' };
  // Fills the cache with rows of many kinds for whoever is signed in. `neverUseCache` makes the
  // reads ask the back end, so the second user gets rows of their own.
  const fillCache = async () => {
    await readNow('account');
    await readNow('devices');
    await load(reads.lobbyGames, season, services, 'neverUseCache');
    await load(reads.ownGames, { ...season, type: 'all' }, services, 'neverUseCache');
    await load(reads.favouriteTeam, season, services, 'neverUseCache');
    for (const name of ['season', 'userInSeason', 'followedPlayers', 'rosters', 'boosters'] as const)
      await fetchAndStore(services, gameCalls[name](season));
    await fetchAndStore(services, gameCalls.settings(season));
    await load(reads.slotEvents, slot, services, 'neverUseCache');
  };
  const scoredInSlot = async () => (await load(reads.slotEvents, slot, services, 'localDataOnly')).length;
  await operate('signIn', driver);
  await fillCache();
  // There must be events in the slot now, or finding none after the sign-out would say nothing.
  expect(await scoredInSlot()).toBeGreaterThan(0);
  const ownGames = await services.database.read(select('games', { ...services.user(), ...season }));
  // The name and the slug of a game that the user has created count as personal data too, so both
  // go into the pattern below.
  const { name, slug } = ownGames.find(({ creatorId }) => creatorId === 'u1') ?? {};
  await load(reads.game, { ...season, uid: String(slug) }, services, 'neverUseCache');
  // The id is searched with its quotes, so that a longer id which merely begins with the same
  // characters doesn't match.
  const personalData = new RegExp(`"u1"|Dana|driver@|${name}|${slug}`);
  // Shows that the pattern finds something: more than eight tables contain personal data before
  // the sign-out, and none may afterwards.
  expect((await cachedTables()).filter((text) => personalData.test(text)).length).toBeGreaterThan(8);
  const endedSession = services.session.state;
  await operate('signOut', {});
  await expect.poll(async () => (await cachedTables()).filter((text) => personalData.test(text))).toEqual([]);
  expect(await scoredInSlot()).toBe(0);
  // Games that aren't the user's own have to stay. Clearing whole tables would pass the check on
  // personal data, but fail here.
  expect((await services.database.read(select('games', { ...services.user(), ...season }))).length).toBeGreaterThan(0);

  await operate('signIn', rival);
  await fillCache();
  const cacheBefore = await cachedTables();
  // This tab shares the database, but has an empty session of its own, so it knows nothing of the
  // rival's sign-in.
  const lateTab = { ...services, session: await SessionStore.open(memorySecrets()) };
  // Clears once for the session that ended earlier and once for the last user, while the rival is
  // signed in. Neither call may change a single table.
  await forgetUser(lateTab, endedSession);
  await forgetLastUser(services);
  expect(await cachedTables()).toEqual(cacheBefore);
});

test('a tab that clears the cache late deletes nothing of a user who has signed in again in another one', async () => {
  await operate('signIn', driver);
  const endedSession = services.session.state;
  await operate('signOut', {});
  // By the back end's clock, the next sign-in is a minute later than the one before.
  await sandbox.setClock(new Date(Date.now() + 60_000));
  const lateTab = { ...services, session: await SessionStore.open(memorySecrets()) };
  const { write } = secrets;
  // Puts the late clearing into the middle of the sign-in, before its session is stored. The user
  // is the same in both sessions, so the id alone can't tell which rows belong to the ended one.
  secrets.write = async (...secret) => {
    await readNow('account'); // the first answers arrive before another tab can know of the sign-in
    await forgetUser(lateTab, endedSession);
    await write(...secret);
  };
  await operate('signIn', driver);
  const cachedAccounts = () => services.database.read(select('accounts', services.user(), {}));
  expect(await cachedAccounts()).toHaveLength(1);

  // Without the late tab in between, a sign-out must still clear the cache. Being careful with a
  // new session must not end in keeping its rows for good.
  secrets.write = write;
  await operate('signOut', {});
  await expect.poll(async () => (await cachedTables()).filter((text) => /driver@/.test(text))).toEqual([]);
});

test('a sign-in and a sign-out reach every tab of the browser', async () => {
  const tabs: (() => void)[] = [];
  const shared = memorySecrets();
  secrets = {
    ...shared,
    // Each write is announced to all tabs, including the one that wrote, so a tab also has to cope
    // with the notice of its own change.
    write: async (name, text) => {
      await shared.write(name, text);
      for (const notify of tabs) notify();
    },
    onOtherWrite: (listener) => void tabs.push(listener),
  };
  const otherTab = await start();
  services = await start();
  await operate('signIn', driver);
  await expect.poll(() => otherTab.session.userId).toBe('u1');
  // Counts changes away from a signed-in user, and notes whether they came from elsewhere. The tab
  // that signs out adds false, the other one true, so a listener can tell the one real sign-out
  // from its echo.
  const ends: boolean[] = [];
  for (const { session } of [services, otherTab])
    session.onChange((_, earlier) => void (earlier.id && ends.push(session.info.wasChangedElsewhere)));
  await operate('signOut', {});
  await expect.poll(() => otherTab.session.userId).toBeNull();
  expect(ends).toEqual([false, true]); // one sign-out, however many tabs
});

test('an unverified user is signed in to the account at once, and to the game once verified', async () => {
  await operate('signIn', { email: 'rookie@example.com', password: driver.password });
  expect(services.session.info).toMatchObject({ userId: 'u999', needsVerification: true });
  services = await start();
  expect(await readNow('account')).toMatchObject([{ firstName: null, lastName: null }]);
  // Asking for the status before anything has changed must leave the user waiting for
  // verification.
  await operate('accountStatus', null);
  expect(services.session.info.needsVerification).toBe(true);

  // The verification happens in the account service, without the app. The next status check has to
  // notice it and sign the user in to the game, which the request below proves.
  for (const account of sandbox.world.accountService.accounts) account.verification = 'verified';
  await operate('accountStatus', null);
  expect(services.session.info).toMatchObject({ userId: 'u999', needsVerification: false });
  await services.remote.send(gameCalls.currentUser());

  await operate('signOut', {});
  expect(services.session.userId).toBeNull();
});

test('a refused sign-in has its reason at the field, and the session remembers a suspension', async () => {
  // The sandbox gives one reason for the whole sign-in, and it's expected under `email`, where a
  // form can show it.
  await expect(operate('signIn', { ...driver, password: 'wrong-one' })).rejects.toMatchObject({
    code: 422,
    errors: { email: ['Invalid email or password'] },
  });
  expect(services.session.isSignedIn).toBe(false);

  await operate('signIn', driver);
  const until = new Date(Date.now() + 86_400_000);
  await operate('suspendAccount', { until });
  // The suspension and its end have to come from the secrets, as these services are new. A sign-in
  // is then refused with the same end date.
  services = await start();
  expect(services.session.info).toMatchObject({ userId: null, isSuspended: true, suspendedUntil: until });
  await expect(operate('signIn', driver)).rejects.toMatchObject({
    errors: { status: ['suspended', expect.anything(), until.toISOString()] },
  });
});

test('a refused sign-up has its reasons by field, wherever the answer has them', async () => {
  const form = { ...driver, firstName: 'Ann', lastName: 'Lee', bornAt: '1990-05-31' };
  const errors = { email: ['is taken'], date_of_birth: ['is too late'] };
  // The same errors come once at the top of the answer and once inside `data.attributes`. Both
  // must arrive alike, with `date_of_birth` renamed to `born_at`. `times: 1` keeps a fault from
  // reaching into the next round.
  for (const body of [{ errors }, { data: { attributes: { errors } } }]) {
    await sandbox.fail({ path: '/accounts', status: 422, body, times: 1 });
    const expected = { email: ['is taken'], born_at: ['is too late'] };
    await expect(operate('signUp', form)).rejects.toMatchObject({ errors: expected });
  }
});

test('a new user confirms the address by the link of the mail, once, and a forgotten password can be set anew', async () => {
  const form = {
    email: 'new@example.com',
    password: 'first-password',
    firstName: 'Nia',
    lastName: 'New',
    bornAt: '1999-12-31',
  };
  // Both fields are wrong, so both reasons have to arrive together, not just the first.
  await expect(operate('signUp', { ...form, email: rival.email, bornAt: '2020-01-01' })).rejects.toMatchObject({
    errors: { email: ['has already been taken'], born_at: ['must be at least 18 years ago'] },
  });
  await operate('signUp', form);
  await expect(operate('signIn', form)).rejects.toMatchObject({ code: 1 });
  const token = await lastLink();
  // Confirming resolves to the address and also signs the user in, as the account read after it
  // shows.
  expect(await operate('verifyEmail', { token })).toBe(form.email);
  expect(await readNow('accountUser')).toMatchObject([{ email: form.email, firstName: 'Nia', status: 'unverified' }]);
  // A used token and an unknown one have to fail with different codes, so that callers can tell
  // the two cases apart.
  await expect(operate('verifyEmail', { token })).rejects.toMatchObject({ code: -999999 });
  await expect(operate('verifyEmail', { token: 'x' })).rejects.toMatchObject({ code: -999998 });
  await operate('signOut', {});

  await operate('requestPasswordReset', form);
  const reset = { token: await lastLink(), password: 'second-password', passwordConfirmation: 'second-password' };
  await operate('resetPassword', reset);
  // The token of a reset is used up as well. The sign-in below then shows that the first reset did
  // change the password.
  await expect(operate('resetPassword', reset)).rejects.toMatchObject({ code: -999997 });
  await operate('signIn', { ...form, password: reset.password });
});

test('a link in a mail works once, and can be retried if the sign-in behind it fails', async () => {
  const { accountService } = sandbox.world;
  const [first, second] = accountService.accounts;
  if (!first || !second) throw new Error('The sandbox has two accounts');
  // Takes the confirmation back in the sandbox, so that a new mail is sent for an account that
  // already exists.
  const linkFor = async (account: typeof first) => {
    account.isConfirmed = false;
    await operate('resendVerificationEmail', { email: account.email, password: account.password });
    return { token: await lastLink() };
  };
  const link = await linkFor(first);
  // First the confirmation itself is refused, then the game's sign-in after it. In both cases the
  // link has to stay usable, or the user would need another mail.
  for (const fault of [
    { path: '/email_verifications', status: 429 },
    { path: '/game/sessions', status: 503 },
  ]) {
    await sandbox.fail({ ...fault, times: 1 });
    await expect(operate('verifyEmail', link)).rejects.toBeInstanceOf(AdapterError);
  }
  await operate('verifyEmail', link);
  expect(services.session.userId).toBe(first.id);

  // The link belongs to another account than the signed-in one. It confirms that account, resolves
  // to nothing and leaves the current session alone, whose tokens the next read tries out.
  expect(await operate('verifyEmail', await linkFor(second))).toBeUndefined();
  expect(second.isConfirmed).toBe(true);
  expect(services.session.userId).toBe(first.id);
  await readNow('account');

  await operate('signOut', {});
  // The mail is sent before the account is closed, so the link itself is good and the refusal
  // comes from the status of the account.
  const late = await linkFor(second);
  second.status = 'closed';
  await expect(operate('verifyEmail', late)).rejects.toMatchObject({ errors: { status: ['closed'] } });
  expect(services.session.info.isClosed).toBe(true);
});

test('a renewed session uses its new tokens, and goes on in the game if the account service refuses them', async () => {
  await operate('signIn', driver);
  const { externalHeaderToken } = services.session.state;
  // Reads the cached row of the session anew at each call, to compare it before and after the
  // renewal.
  const stored = () => services.database.read(select('sessions', services.user(), {}));
  const [{ countryId, bornAt } = {}] = await stored();
  expect(bornAt).toBeTruthy();
  for (const account of sandbox.world.accountService.accounts) {
    Object.assign(account, { country_iso: undefined, date_of_birth: undefined }); // this reply has no such keys
  }
  await operate('renewSession', null);
  expect(services.session.state.externalHeaderToken).not.toBe(externalHeaderToken);
  // Keys that are absent from the reply must not empty the columns that an earlier reply has
  // filled.
  expect(await stored()).toMatchObject([{ countryId, bornAt }]);
  await readNow('account');

  // Ends the tokens of the account service first, and those of the game further down. Losing the
  // first asks for a new sign-in but keeps the user playing; losing the second ends the session.
  sandbox.world.accountService.tokens.clear();
  await expect(readNow('account')).rejects.toMatchObject({ code: 401, request: 'get accounts/u1 401' });
  expect(services.session.info).toMatchObject({ userId: 'u1', needsSignIn: true });
  await services.remote.send(gameCalls.currentUser());
  sandbox.world.tokens.clear();
  await expect(services.remote.send(gameCalls.currentUser())).rejects.toMatchObject({ code: 401 });
  expect(services.session.info).toMatchObject({ userId: null, isEnded: true });
});

// The minutes are how far the sandbox's clock moves on after the lost answer. In the second case
// the old account token no longer works by then, so that's the one where the user has to sign in
// again.
test.each([
  ['the account service', '/sessions/refresh', 0, false],
  ['the account service, whose old token is invalid by now', '/sessions/refresh', 11, true],
  ['the game', '/game/sessions', 11, false],
])('the user stays signed in if a renewal loses the answer of %s', async (_, path, minutes, needsSignIn) => {
  await operate('signIn', driver);
  // `isAccepted` with `drop` lets the renewal take effect and loses its answer. The back end has
  // moved on to new tokens that the app hasn't seen.
  await sandbox.fail({ path, drop: true, isAccepted: true, times: 1 });
  await expect(operate('renewSession', null)).rejects.toSatisfy(isUnanswered);
  await sandbox.setClock(new Date(Date.now() + minutes * 60_000));
  await services.remote.send(gameCalls.currentUser());
  // This read may fail, depending on the case. What counts is what it does to the session, which
  // is checked next.
  await readNow('account').catch(() => undefined);
  expect(services.session.info).toMatchObject({ userId: 'u1', needsSignIn });
  await services.remote.send(gameCalls.currentUser());
});

test('if the game refuses a renewal, its user can still play, but has to sign in again for the rest', async () => {
  await operate('signIn', driver);
  // A 401 normally ends the session. During a renewal it must not, as the game's old token still
  // works.
  await sandbox.fail({ path: '/game/sessions', status: 401, times: 1 });
  await expect(operate('renewSession', null)).rejects.toMatchObject({ code: 401 });
  expect(services.session.info).toMatchObject({ userId: 'u1', needsSignIn: true });
  await services.remote.send(gameCalls.currentUser());
});

test('a save that meets a renewal is sent again, and in a host app it fails as unanswered once the session has ended', async () => {
  services = await start({ options: { isNetworkApp: true } });
  await operate('signIn', { jwt: 'operator-u1' });
  const follow = (playerId: string) => operate('followPlayer', { ...season, playerId });
  // Counts the saves that have reached the sandbox, to see whether one was sent again.
  const sent = async () =>
    (await receivedRequests()).filter((request) => /^POST .*starred_players/.test(request)).length;
  // Holds the save back in the sandbox until `release`. Meanwhile the session is renewed, so the
  // save is judged when its token is already outdated, and has to go out a second time with the
  // new one.
  await sandbox.fail({ path: '/starred_players', isHeld: true, times: 1 });
  const following = follow('5');
  await expect.poll(sent).toBe(1);
  await operate('renewSession', null);
  await sandbox.release();
  await following;
  expect(await sent()).toBe(2);
  expect(sandbox.season.starredPlayers.get('u1')).toContain(5);

  // With the tokens of both back ends gone, no renewal can help. Both saves must fail as
  // unanswered and not as refused: the one that discovers the end of the session, and the one
  // after it.
  sandbox.world.tokens.clear();
  sandbox.world.accountService.tokens.clear();
  for (const _ of ['the first to be refused', 'before the host signs the user in again'])
    await expect(follow('6')).rejects.toSatisfy(isUnanswered);
  expect(services.session.info.isEnded).toBe(true);
});

test('after an app was closed while closing the account, which never arrived, a 401 still ends the session', async () => {
  await operate('signIn', driver);
  // Leaves the session as it is when the app is closed in the middle of closing the account. The
  // account itself still exists, since no request was sent.
  await services.session.update({ leavingAt: new Date() });
  services = await start();
  // One minute later, a 401 has to count as the end of the session again, and not as a sign that
  // the account is being closed.
  shiftClock(60_000);
  sandbox.world.tokens.clear();
  sandbox.world.accountService.tokens.clear();
  await expect(services.remote.send(gameCalls.currentUser())).rejects.toMatchObject({ code: 401 });
  expect(services.session.info).toMatchObject({ userId: null, isEnded: true });
});

test('a session is renewed in time, and one that has expired is renewed before any other request', async () => {
  await operate('signIn', driver);
  const sendRequest = () => services.remote.send(gameCalls.settings(season));
  // Sets the clocks of the app and the sandbox to so many hours from the real time. Calls don't
  // add up: 23 and then 30 means 30 hours after the start, not 53.
  const passHours = async (hours: number) => {
    shiftClock(hours * 3_600_000);
    await sandbox.setClock(new Date(Date.now() + hours * 3_600_000));
  };
  const token = () => services.session.state.headerToken;
  const first = token();
  // A session lasts 48 hours, twice `RENEWED_BEFORE_END`. After 23 hours 25 are left, so nothing
  // is renewed. After 30 hours 18 are left, and the renewal runs in the background, which is why
  // the new token is polled for.
  await passHours(23);
  await sendRequest();
  expect(token()).toBe(first);
  await passHours(30);
  await sendRequest();
  await expect.poll(token).not.toBe(first);

  // The session renewed at 30 hours ended at 78, so at 100 the request has to wait for a renewal.
  await passHours(100);
  services = await start();
  await sandbox.fail({ path: '/sessions', status: 503 });
  // The renewal fails, but the user is still signed in. `renewIfNeeded` therefore reports a
  // missing answer, which can be retried, and not the end of the session.
  await expect(sendRequest()).rejects.toMatchObject({ code: -2 });
  expect(services.session.isSignedIn).toBe(true);
  await sandbox.clearFaults();
  // An expired session doesn't wait for `RETRY_MS`, so the renewal is tried again at once. The
  // three requests share it. That makes three refreshes in all: the one at 30 hours, the failed
  // one and this one.
  await Promise.all([sendRequest(), sendRequest(), readNow('account')]);
  expect((await receivedRequests()).filter((request) => request.endsWith('/sessions/refresh'))).toHaveLength(3);
});

test('an address is created and then changed, money is in hundredths, and a wrong password has an error at its field', async () => {
  await operate('signIn', rival);
  const address = { countryId: 'ES', line1: 'Calle 1', line2: null, city: 'Valmora', region: 'Sur', postcode: '1' };
  await operate('saveAddress', address);
  const [saved] = await readNow('accountAddress');
  // The id decides between creating and changing: the first save had none and was a POST, this one
  // has to be a PUT to the same address.
  await operate('saveAddress', { ...address, id: String(saved?.id), line1: 'Calle 2' });
  expect(await readNow('accountAddress')).toMatchObject([{ id: saved?.id, line1: 'Calle 2' }]);
  const sent = (await receivedRequests()).filter((request) => request.includes('/addresses'));
  expect(sent).toEqual(['POST /account/api/v1/addresses', `PUT /account/api/v1/addresses/${saved?.id}`]);

  // The service has the balance in whole units with decimals. The app stores 12.5 as 1250, which
  // avoids fractions in its sums.
  for (const account of sandbox.world.accountService.accounts) account.balance = 12.5;
  expect(await readNow('account')).toMatchObject([{ balance: 1250, addressId: saved?.id }]);
  const passwords = { newPassword: 'new-password', newPasswordConfirmation: 'new-password' };
  await expect(operate('changePassword', { ...passwords, currentPassword: 'wrong-one' })).rejects.toMatchObject({
    code: -999996,
    errors: { current_password: ['The password is incorrect.'] },
  });
});

test('an incomplete address is shown, and saving it creates no second one even if the answers lack its id', async () => {
  await operate('signIn', { email: 'rookie@example.com', password: driver.password });
  // The change is carried out, but the answer is empty. The app can't take the saved address from
  // it and has to get it another way.
  const emptyAnswer = { path: '/addresses', status: 200, isAccepted: true, times: 1 };
  const home = { countryId: 'GB', line1: 'Lane 1', line2: null, city: 'Hollow Oak', region: 'Sur', postcode: '1' };
  // This address lacks a city and a country. Both are shown as empty texts, so the user can
  // complete the address instead of finding none.
  expect(await readNow('accountAddress')).toMatchObject([{ id: '2', line1: '2 Pit Lane', city: '', countryId: '' }]);
  await sandbox.fail(emptyAnswer);
  await operate('saveAddress', { ...home, id: '2' });
  const cachedAddress = () => load(reads.accountAddress, null, services, 'localDataOnly');
  // `localDataOnly` reads the cache without a request, so it shows what the save itself has
  // stored.
  expect(await cachedAddress()).toMatchObject([{ ...home, id: '2' }]);

  await operate('signOut', {});
  await operate('signIn', rival);
  await sandbox.fail(emptyAnswer);
  await operate('saveAddress', home);
  const [savedAddress] = await cachedAddress();
  // The answer had no id, yet the cached address needs a real one. Without it, the next save would
  // be a second POST and create another address.
  expect(savedAddress).toMatchObject({ ...home, id: expect.stringMatching(/\d/) });
  await operate('saveAddress', { ...home, id: savedAddress?.id, line1: 'Lane 2' });
  expect(
    (await receivedRequests()).filter((request) => request.startsWith('POST') && request.includes('/addresses')),
  ).toHaveLength(1);
});

test('changes that the service accepts with an empty answer are stored', async () => {
  await operate('signIn', driver);
  const device = { name: 'Phone', platform: 'web', fcmToken: 'a', apnsToken: null, canReceiveNotifications: true };
  await operate('registerDevice', device);
  const [storedDevice] = await readNow('devices');
  const file = new File(['a picture'], 'me.png', { type: 'image/png' });
  const selfie = { kind: 'selfie', type: 'selfie', side: 'front', countryId: 'GB', fileName: 'me.png', file } as const;
  // These faults have no `times`, so they cover all the changes below: each one is carried out,
  // but answered with nothing.
  await sandbox.fail({ path: '/account/', method: 'PUT', status: 200, isAccepted: true });
  await sandbox.fail({ path: '/account/', method: 'POST', status: 200, isAccepted: true });
  await operate('saveDetails', { firstName: 'Dan', lastName: 'Driver', bornAt: '1990-05-31' });
  await operate('saveDevice', { id: String(storedDevice?.id), canReceiveNotifications: false });
  await operate('uploadDocument', { ...selfie, pictureId: '1' });
  // Read from the cache alone, so that a new fetch can't hide a change which was not stored.
  expect(await load(reads.account, null, services, 'localDataOnly')).toMatchObject([{ firstName: 'Dan' }]);
  expect(await load(reads.devices, null, services, 'localDataOnly')).toMatchObject([
    { canReceiveNotifications: false },
  ]);
});

test('transactions are cached for five minutes, or until the balance changes', async () => {
  await operate('signIn', driver);
  const countRequests = async () =>
    (await receivedRequests()).filter((request) => request.endsWith('/balance_changes')).length;
  expect(await operate('transactions', { pages: 1 })).toMatchObject({ hasMore: true, totalItems: 45 });
  // Served from the cache, so the count stays at one.
  await operate('transactions', { pages: 1 });
  expect(await countRequests()).toBe(1);
  // Five minutes are 300,000 ms, and this is one more. The list is now too old and is fetched
  // again.
  shiftClock(300_001);
  await operate('transactions', { pages: 1 });
  expect(await countRequests()).toBe(2);
  // The app learns of the new balance by reading the account. The cached list is still fresh by
  // its age, but the changed balance shows that a transaction is missing from it.
  for (const account of sandbox.world.accountService.accounts) account.balance += 100;
  await readNow('account');
  await operate('transactions', { pages: 1 });
  expect(await countRequests()).toBe(3);
});

test('a new password whose answer was lost is accepted by a retry', async () => {
  await operate('signIn', driver);
  const change = {
    currentPassword: driver.password,
    newPassword: 'new-password',
    newPasswordConfirmation: 'new-password',
  };
  // The password is changed and the answer lost. At the retry the current password in the form is
  // therefore no longer right, but the wanted one is already in place, and that has to count as
  // success.
  await sandbox.fail({ path: '/change_password', drop: true, isAccepted: true, times: 1 });
  await sandbox.fail({ path: '/change_password', drop: true, times: 1 });
  await expect(operate('changePassword', change)).rejects.toMatchObject({ code: failureCodes.noAnswer });
  await operate('changePassword', change);
  expect(sandbox.world.accountService.accounts[0]?.password).toBe('new-password');
});

test.each([
  ['is accepted', undefined],
  ['loses its answer', { drop: true, isAccepted: true }],
])('a suspension that %s ends every session, and has its end date', async (_, fault) => {
  await operate('signIn', driver);
  const { state } = services.session;
  const until = new Date(Date.now() + 86_400_000);
  // A refused suspension must leave the user signed in and not suspended, since nothing has
  // happened at the service.
  await sandbox.fail({ path: '/accounts/suspend', status: 503, times: 1 });
  await expect(operate('suspendAccount', { until })).rejects.toThrow();
  expect(services.session.info).toMatchObject({ userId: 'u1', isSuspended: false });

  if (fault) await sandbox.fail({ path: '/accounts/suspend', ...fault });
  // In the second case this request loses its answer but takes effect. It must still resolve and
  // end the session, or a suspended user would seem to be active.
  await operate('suspendAccount', { until });
  expect(services.session.info).toMatchObject({ userId: null, isSuspended: true, suspendedUntil: until });
  // Brings the old tokens back, as on a device that hasn't heard of the suspension. The back end
  // must refuse them, and the 401 signs that device out.
  await services.session.replace(state); // another phone
  await expect(services.remote.send(gameCalls.settings(season))).rejects.toMatchObject({
    code: 401,
  });
  expect(services.session.isSignedIn).toBe(false);
  await expect(operate('signIn', driver)).rejects.toMatchObject({
    errors: { status: ['suspended', expect.anything(), until.toISOString()] },
  });
});

test('a subscription has a daily limit or none, and a change whose answer is lost is stored', async () => {
  await operate('signIn', driver);
  const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };
  const subscriptions = () => load(reads.notificationSubscriptions, season, services, 'neverUseCache');
  const [first] = await subscriptions();
  if (!first) throw new Error('The sandbox has no subscriptions');
  // In the app, -1 stands for no limit. The service knows that as null, so saving the same value
  // again has to send null.
  expect(first).toMatchObject({ type: 'sentiment', limitPerDay: -1, data: { threshold_1: 70 } });
  await operate('saveNotificationSubscription', { ...season, ...first, isActive: true, limitPerDay: 3 });
  expect((await subscriptions())[0]).toMatchObject({ isActive: true, limitPerDay: 3 });
  await operate('saveNotificationSubscription', { ...season, ...first });
  const sent = (await sandbox.requests()).filter(({ method }) => method === 'PUT');
  expect(sent.at(-1)?.body).toMatchObject({ notification_subscription: { active: false, limit_per_day: null } });

  const change = { ...season, id: first.id, isActive: true, data: { threshold_2: 80 } };
  // Two lost answers with different outcomes. The first change never took effect, so the save must
  // fail. The second did, so the save must find that out and resolve.
  await sandbox.fail({ path: '/notification_subscriptions/', drop: true, times: 1 });
  await expect(operate('saveNotificationSubscription', change)).rejects.toThrow();
  await sandbox.fail({ path: '/notification_subscriptions/', drop: true, isAccepted: true, times: 1 });
  await operate('saveNotificationSubscription', change); // only the answer is lost
  // The change named only `threshold_2`. The other threshold has to survive, so the new data is
  // merged with the old and doesn't replace it.
  expect((await subscriptions())[0]).toMatchObject({ isActive: true, data: { threshold_1: 70, threshold_2: 80 } });

  const [storedSubscription] = sandbox.world.accountService.accounts[0]?.subscriptions.get('motorsport') ?? [];
  Object.assign(storedSubscription ?? {}, { subscription_data: { threshold_1: 90 } }); // on another device
  await sandbox.fail({ path: '/notification_subscriptions/', status: 200, isAccepted: true, times: 1 }); // with an empty answer
  // Changes the limit alone, while the cached thresholds are outdated. Sending them along would
  // undo the 90 that was set on the other device.
  await operate('saveNotificationSubscription', { ...season, id: first.id, limitPerDay: 5 });
  expect((await load(reads.notificationSubscriptions, season, services, 'localDataOnly'))[0]?.limitPerDay).toBe(5);
  expect(storedSubscription).toMatchObject({ limit_per_day: 5, subscription_data: { threshold_1: 90 } });
});

test('muting a device keeps the push token that it has by now', async () => {
  await operate('signIn', driver);
  const form = { name: 'Phone', platform: 'web', fcmToken: 'a', apnsToken: null, canReceiveNotifications: true };
  await operate('registerDevice', form);
  const [device] = await readNow('devices');
  const [storedDevice] = sandbox.world.accountService.accounts.flatMap(({ devices }) => devices);
  // The service has a newer push token than the app's cache. If muting sent the cached `a`, it
  // would overwrite `b`, and the device would no longer be reachable.
  Object.assign(storedDevice ?? {}, { fcm_token: 'b' });
  await operate('saveDevice', { id: String(device?.id), canReceiveNotifications: false });
  // There is no record with this id. Muting it has nothing to do and must not fail.
  await operate('saveDevice', { id: 'gone', canReceiveNotifications: false });
  const { devices } = sandbox.world.accountService.accounts[0] ?? {};
  expect(devices).toMatchObject([{ fcm_token: 'b', allow_notifications: false }]);
});

test('if another record has the push token, it becomes the record of this device', async () => {
  await operate('signIn', driver);
  const form = { name: 'Phone', platform: 'android', fcmToken: 'a', apnsToken: null, canReceiveNotifications: true };
  await operate('registerDevice', form);
  await operate('registerDevice', form);
  // Same device with a new token and name: its record is changed, and no second one is made.
  await operate('registerDevice', { ...form, name: 'Tablet', fcmToken: 'b' });
  const [device] = await readNow('devices');
  expect(device?.name, 'the name of the last registration').toBe('Tablet');
  await operate('signOut', {});
  await operate('signIn', rival);
  // The rival registers with the token that the driver's record already has. That record moves to
  // the rival with its id unchanged, so one token doesn't belong to two records.
  await operate('registerDevice', { ...form, fcmToken: 'b' });
  expect(await readNow('devices')).toMatchObject([{ id: device?.id, userId: 'u2', isCurrent: true }]);
  const path = '/account/api/v1/devices';
  const sent = (await receivedRequests()).filter(
    (request) => request.includes('/devices') && !request.startsWith('GET'),
  );
  const ping = `PUT ${path}/${device?.id}/ping`;
  // One entry for each step: the first registration creates the record, the repeated one pings it,
  // the new token changes it. The rival's registration tries to create one, and then pings the
  // record that has the token.
  expect(sent).toEqual([`POST ${path}`, ping, `PUT ${path}/${device?.id}`, `POST ${path}`, ping]);
});

test('a muted device stays muted if the service or the phone has lost its record', async () => {
  await operate('signIn', driver);
  const form = { name: 'Phone', platform: 'web', fcmToken: 'a', apnsToken: null, canReceiveNotifications: true };
  await operate('registerDevice', form);
  const [device] = await readNow('devices');
  await operate('saveDevice', { id: String(device?.id), canReceiveNotifications: false });
  const expectMuted = async () =>
    expect(await readNow('devices')).toMatchObject([{ isCurrent: true, canReceiveNotifications: false }]);
  // Deletes the records at the service, so the registration has to create one. It must take the
  // muting from what the phone knows, although the form asks for notifications.
  for (const account of sandbox.world.accountService.accounts) account.devices = [];
  await operate('registerDevice', form);
  await expectMuted();
  // Now the phone loses its row and the service keeps the record. This time the muting has to come
  // from the service.
  await services.database.transaction((write) => write.delete(entities.devices.table, { userId: 'u1' }));
  await operate('registerDevice', form);
  await expectMuted();
});

test('a device that was muted from another one stays muted when the app is opened there', async () => {
  await operate('signIn', driver);
  const form = { name: 'Phone', platform: 'web', fcmToken: 'a', apnsToken: null, canReceiveNotifications: true };
  await operate('registerDevice', form);
  const [storedDevice] = sandbox.world.accountService.accounts.flatMap(({ devices }) => devices);
  // Muted at the service after the registration, so the cache still says that notifications are
  // on. Neither this old row nor the `true` in the form may unmute the device.
  Object.assign(storedDevice ?? {}, { allow_notifications: false });
  await operate('registerDevice', form);
  expect(await readNow('devices')).toMatchObject([{ id: String(storedDevice?.id), canReceiveNotifications: false }]);
});

// The number is how many devices are left at the service. A sign-out that unregisters the device
// has to remove it even if its record is created late. If a back end ends the session, the record
// stays.
test.each([
  ['a sign-out', 0, () => operate('signOut', { unregistersDevice: true })],
  ['the end of the session by a back end', 1, () => services.session.reset({ isEnded: true })],
])('after %s during its registration, a user has %i devices', async (_, count, leave) => {
  await operate('signIn', driver);
  // The delay keeps the registration unanswered while the user leaves. The poll below makes sure
  // that its request has arrived by then.
  await sandbox.fail({ path: '/devices', delayMs: 200, times: 1 });
  const form = { name: 'Phone', platform: 'web', fcmToken: 'a', apnsToken: null, canReceiveNotifications: true };
  const registration = operate('registerDevice', form);
  await expect.poll(async () => (await receivedRequests()).at(-1)).toBe('POST /account/api/v1/devices');
  await leave();
  // The registration has to resolve even though its user is gone. The count is taken after it,
  // when the late record has been dealt with.
  await registration;
  expect(sandbox.world.accountService.accounts.flatMap(({ devices }) => devices)).toHaveLength(count);
});

test('settings are sent together, ten seconds after the last change or at a flush', async () => {
  await operate('signIn', driver);
  const settingsRequests = async () =>
    (await sandbox.requests()).filter(({ method, path }) => method === 'PUT' && path.endsWith('/user_settings'));
  // Only these two timer functions are faked, so dates stay real and the requests to the sandbox
  // go on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await operate('saveSetting', { ...season, key: 'modal:welcome', value: 'true' });
  vi.advanceTimersByTime(5000);
  // The second change starts the ten seconds anew. The first one is 14,999 ms old at the check
  // below, and still nothing has been sent; one more millisecond sends both.
  await operate('saveSetting', { ...season, key: 'preferred_games_layout_mode', value: 'list' });
  vi.advanceTimersByTime(9999);
  expect(await settingsRequests()).toEqual([]);
  vi.advanceTimersByTime(1);
  await expect.poll(settingsRequests).toHaveLength(1);
  const time = expect.stringMatching(/^\d{4}-.*Z$/);
  // Both settings have to be in one request, each with its own times, next to a time for the
  // settings as a whole.
  expect(await settingsRequests()).toMatchObject([
    {
      method: 'PUT',
      body: {
        user: {
          settings: {
            'modal:welcome': { value: 'true', created_at: time, updated_at: time },
            preferred_games_layout_mode: { value: 'list' },
            __updated_at__: time,
          },
        },
      },
    },
  ]);

  await operate('saveSetting', { ...season, key: 'modal:welcome', value: '' });
  // The clock stands still here, so the ten seconds can't pass by themselves. The second request
  // can only come from the flush.
  await services.settingsUpload.flush();
  expect(await settingsRequests()).toHaveLength(2);
});
