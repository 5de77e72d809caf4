/*
 * Runs the app's navigation on a browser history kept in memory, and checks the page, its address
 * and its extras after steps by the app or the browser. The stubs collect the listeners that
 * `startNavigation` and the guards add, and tests call these by hand to play an event. Up to the
 * tests that reset the modules, one instance of the app and one history serve all tests;
 * `beforeEach` puts the portfolio on top with the lobby behind it. A reset followed by a new
 * import plays a reload: what the modules held in memory is gone, while history and storage stay.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Season } from '../../models/season';
import { signedOut } from '../../shared/session-info';
import { goBackInTopOverlay, showAppModal } from '../../ui/kit/overlays';
import { setSession } from '../store/session';
import { addressBar } from './address-bar';
import { goBack, startNavigation } from './back';
import { guardLeaving } from './leave-guard';
import {
  completeQuery,
  currentLocation,
  navigate,
  pinAddress,
  rememberPage,
  returnTo,
  setRouteContext,
} from './navigation';
import { closeExtra, currentExtra, openExtra, pageExtra, setExtra } from './page-extra';

/** As much of a browser's history as the app uses. Like there, a step is taken a moment after it was asked for. */
const visited = { entries: [{ state: null as unknown, url: '#/' }], at: 0 };
/**
 * A step isn't checked against the ends of the list, so a place outside it reads as an entry
 * without state or address.
 */
const current = () => visited.entries[visited.at] ?? { state: null, url: '' };
const onStep: (() => void)[] = [];
/**
 * Resolves after the steps queued before it have been taken and the promises they settled have run
 * on. A step asked for in between needs another moment, which is why tests wait for several. Tests
 * that fake timers name the ones to fake, and `setImmediate` isn't among them.
 */
const moment = () => new Promise(setImmediate);

// A getter, so that the address follows the current entry without being set at each step.
vi.stubGlobal('location', {
  get hash() {
    return current().url;
  },
});
vi.stubGlobal('scrollTo', () => {});
const onUnload: ((event: Pick<Event, 'preventDefault'>) => void)[] = [];
// Keeps the two kinds of listeners that tests call; others, such as the click listener of
// `startNavigation`, are dropped.
vi.stubGlobal('addEventListener', (name: string, listener: () => void) => {
  if (name === 'popstate') onStep.push(listener);
  if (name === 'beforeunload') onUnload.push(listener);
});
// Removes nothing: a released guard's listener stays in `onUnload` until a reload empties the
// list.
vi.stubGlobal('removeEventListener', () => {});
const onView: (() => void)[] = [];
// Whatever is listened for on the document lands in `onView`; calling those listeners plays the
// user's return to the app.
vi.stubGlobal('document', {
  visibilityState: 'visible',
  addEventListener: (_: string, listener: () => void) => onView.push(listener),
});
vi.stubGlobal('history', {
  get state() {
    return current().state;
  },
  // `visited.at` moves first, then everything from there on is cut off, as in a browser: pushing d
  // on b in [a, b, c] leaves [a, b, d]. The clone keeps later changes to the object out of the
  // entry.
  pushState: (state: unknown, _: string, url: string) =>
    visited.entries.splice(++visited.at, Number.POSITIVE_INFINITY, { state: structuredClone(state), url }),
  // Swaps the current entry alone, so those ahead of it can still be reached.
  replaceState: (state: unknown, _: string, url: string) =>
    visited.entries.splice(visited.at, 1, { state: structuredClone(state), url }),
  back: () => history.go(-1),
  // Returns before the step is taken, so code that reads the address right after `go` still sees
  // the old one. The place changes before the listeners run, since they read the new entry.
  go: (steps: number) =>
    setImmediate(() => {
      visited.at += steps;
      for (const listener of onStep) listener();
    }),
});

/**
 * A call without an argument gets a map of its own, so session and local storage share nothing.
 */
const storage = (kept = new Map<string, string>()) => ({
  getItem: (name: string) => kept.get(name) ?? null,
  setItem: (name: string, value: string) => kept.set(name, value),
  removeItem: (name: string) => kept.delete(name),
});
vi.stubGlobal('sessionStorage', storage());
vi.stubGlobal('localStorage', storage());

const DAY = 86_400_000;
/**
 * The second argument is what a page shows if nothing was set there, so 'none' and [0, 3000] below
 * mean that an entry holds no value of its own.
 */
const filter = pageExtra('filter', 'none');
const prices = pageExtra('prices', [0, 3000]);

/**
 * Tests spread this and change what they are about. Its one competition and season are what
 * addresses such as '#/motorsport/2026/portfolio' are completed with.
 */
const context = {
  isSignedIn: true,
  isHosted: false,
  startName: 'index-lobby',
  competitions: [{ uuid: 'motorsport', seasons: ['2026'] }],
};

// Has to follow the stubs, because it adds its listeners to them at once.
startNavigation();
// Sets the context anew, as tests leave others behind. The history isn't emptied, so tests count
// entries from where they begin rather than expect a fixed number.
beforeEach(async () => {
  setRouteContext(context);
  await navigate('lobby', { params: { lobbyType: 'leagues' } });
  await navigate('portfolio');
});

test('a page with unsaved changes is left only when the user agrees', async () => {
  let answer = false;
  // Reads `answer` when the question is asked, so that the change to true below counts without a
  // new guard.
  const release = guardLeaving(() => answer);
  const stay = async (leave: () => unknown) => {
    await leave();
    // An agreed "back" takes three steps: the browser's own, the one that returns to the page for
    // the question, and the one that leaves it.
    for (let step = 0; step < 4; step++) await moment();
    return currentLocation()?.name;
  };
  expect(await stay(() => navigate('teams'))).toBe('portfolio');
  expect(await stay(() => goBack('teams'))).toBe('portfolio');
  // The browser had already moved to the lobby when the app was told, so the address must have
  // been put back too.
  expect(current().url).toBe('#/motorsport/2026/portfolio');
  answer = true;
  expect(await stay(() => goBack('teams'))).toBe('lobby');
  // The guards outlive a test; one that still refuses would stop the next `beforeEach` on this
  // page.
  release();
});

test('a second "back" leaves the question open that the first has led to', async () => {
  // The question is itself an overlay, so a further "back" would close it and count as a refusal
  // if `goBackInOverlay` didn't check `askedAt`.
  const release = guardLeaving(async () => (await showAppModal<boolean>(() => null)) === true);
  for (let taps = 0; taps < 2; taps++) {
    history.back();
    for (let step = 0; step < 4; step++) await moment();
  }
  // True means the question was still open. The call also closes it, which settles the guard's
  // promise and leaves no overlay to the next test.
  expect([currentLocation()?.name, goBackInTopOverlay()]).toEqual(['portfolio', true]);
  release();
});

test('the user is asked once, even if two links are followed at a time', async () => {
  const ask = vi.fn(async () => true);
  const release = guardLeaving(ask);
  // Both calls wait for the one promise that `mayLeave` holds while a question is open. Then both
  // go on, and the later one decides the page.
  await Promise.all([navigate('teams'), navigate('lineups')]);
  expect([ask.mock.calls.length, currentLocation()?.name]).toEqual([1, 'lineups']);
  release();
});

test('a page opens with the filter that `navigate` has set; a sign-out leads to the sign-in page at once', async () => {
  await navigate('quick-swap', { extra: filter.with('prized') });
  expect([currentExtra(filter), current().url]).toEqual(['prized', '#/motorsport/2026/portfolio/quick-swap']);
  // Nothing is awaited between this and the check: the context itself must have changed page and
  // address.
  setRouteContext({ ...context, isSignedIn: false });
  expect([currentLocation()?.name, current().url]).toEqual(['login', '#/authentication/login']);
});

test('"back" first closes an overlay, and only then leaves the page', async () => {
  const answer = showAppModal(() => null);
  const goBackNow = async () => {
    history.back();
    for (let step = 0; step < 4; step++) await moment();
    return currentLocation()?.name;
  };
  expect(await goBackNow()).toBe('portfolio');
  // An overlay closed by "back" has no answer to give, so its promise resolves to undefined.
  expect(await answer).toBeUndefined();
  expect(await goBackNow()).toBe('lobby');
});

test('two "backs" at once close an overlay, but stay on the page', async () => {
  const answer = showAppModal(() => null);
  // The second step is asked for before the first has been taken, and so before the overlay has
  // closed.
  history.back();
  history.back();
  expect(await answer).toBeUndefined();
  // Polled, because how many moments the way back to the page takes isn't part of what is tested.
  await expect.poll(() => current().url).toBe('#/motorsport/2026/portfolio');
  expect(currentLocation()?.name).toBe('portfolio');
});

test('"back" closes one overlay after the other, also on the second page since the app was opened', async () => {
  const goBy = async (steps: number) => {
    history.go(steps);
    for (let step = 0; step < 6; step++) await moment();
    return currentLocation()?.name;
  };
  // Goes to the first entry of the tab, however many the tests before have left. The page opened
  // next is then the second.
  await goBy(-visited.at);
  await navigate('portfolio');
  const [lower, upper] = [vi.fn(), vi.fn()];
  void showAppModal(() => null).then(lower);
  void showAppModal(() => null).then(upper);
  // The address is checked along with the page: the step that closed the overlay had moved the
  // history, and must have been undone.
  expect([await goBy(-1), current().url]).toEqual(['portfolio', '#/motorsport/2026/portfolio']);
  expect([upper.mock.calls.length, lower.mock.calls.length]).toEqual([1, 0]);
  expect([await goBy(-1), lower.mock.calls.length]).toEqual(['portfolio', 1]);
  expect(await goBy(-1)).toBe('lobby');
});

test('once "back" has closed the overlay of the first page, the next one leaves the app', async () => {
  const goBy = async (steps: number) => {
    history.go(steps);
    for (let step = 0; step < 6; step++) await moment();
    return visited.at;
  };
  await goBy(-visited.at);
  const answer = showAppModal(() => null);
  // Opening the overlay on the first entry has pushed one more, so the place is 1 before the step.
  // "Back" then lands on 0 and closes the overlay. As nothing else is open, `handleUserSteps` sets
  // no new trap, and the place stays 0, from where a further "back" leaves the app.
  expect([visited.at, await goBy(-1)]).toEqual([1, 0]);
  expect(await answer).toBeUndefined();
});

test('an overlay is closed when its page is left, but not when only the filter of a list changes', async () => {
  const ofPortfolio = showAppModal(() => null);
  await navigate('lobby', { params: { lobbyType: 'all' } });
  expect(await ofPortfolio).toBeUndefined();
  const ofLobby = showAppModal(() => null);
  setExtra(filter, 'prized');
  await navigate('lobby', { params: { lobbyType: 'leagues' } });
  // True shows that the overlay was still open after `lobbyType` went from 'all' to 'leagues'. The
  // call closes it, so that the next line can await it.
  expect(goBackInTopOverlay()).toBe(true);
  expect(await ofLobby).toBeUndefined();

  const openGame = (gameUid: string) =>
    navigate('lobby/game', { params: { lobbyType: 'all', gameType: 'league', gameUid } });
  const openLineup = (slot: string) => navigate('lineups/lineup/edit', { params: { slot } });
  // Both open the same route twice with another `gameUid` or `slot`. Unlike `lobbyType`, these
  // make it another page, so the overlay of the first must be gone.
  for (const open of [openGame, openLineup]) {
    await open('1');
    const ofFirst = showAppModal(() => null);
    await open('2');
    expect(goBackInTopOverlay()).toBe(false);
    expect(await ofFirst).toBeUndefined();
  }
});

test('a page that is replaced by the one before it leads back there, and "back" finds neither of them again', async () => {
  setExtra(filter, 'prized');
  await navigate('quick-swap');
  await navigate('portfolio', {}, { replace: true });
  // The extra tells the two apart: a portfolio page put in place of 'quick-swap' would show
  // 'none', while 'prized' belongs to the entry before it.
  expect([currentLocation()?.name, currentExtra(filter)]).toEqual(['portfolio', 'prized']);
  goBack('teams');
  await moment();
  await moment();
  expect(currentLocation()?.name).toBe('lobby');
});

test('after `returnTo`, "back" leads to none of the finished pages', async () => {
  await navigate('quick-swap');
  await navigate('teams');
  // The entries are now lobby, portfolio, quick-swap and teams. The app must end on the second, so
  // that one more "back" finds the lobby.
  void returnTo('portfolio');
  for (let step = 0; step < 4; step++) await moment();
  expect(currentLocation()?.name).toBe('portfolio');
  goBack('teams');
  for (let step = 0; step < 4; step++) await moment();
  expect(currentLocation()?.name).toBe('lobby');
});

test('a double tap on "back" takes one step', async () => {
  await navigate('quick-swap');
  goBack('teams');
  // Called before the first step is taken. If both counted, the app would end up in the lobby.
  goBack('teams');
  for (let step = 0; step < 4; step++) await moment();
  expect(currentLocation()?.name).toBe('portfolio');
});

test('"back" finds a page with what was set on it, even if it was left at once', async () => {
  const go = async (steps: number) => {
    history.go(steps);
    await moment();
    await moment();
    return [currentExtra(filter), currentExtra(prices)];
  };
  setExtra(prices, [450, 1200]);
  setExtra(filter, 'prized');
  // Leaves before the half second has passed after which a change is stored, so leaving must store
  // it. The extra given here belongs to the new page and mustn't reach the old entry.
  await navigate('teams', { extra: filter.with('featured') });
  expect([currentExtra(filter), currentExtra(prices)]).toEqual(['featured', [0, 3000]]);
  expect(await go(-1)).toEqual(['prized', [450, 1200]]);
  // This time the browser's own step leaves the page, and the last line shows that the new value
  // has replaced 'prized' all the same.
  setExtra(filter, 'trending');
  expect(await go(-1)).toEqual(['none', [0, 3000]]);
  expect(await go(1)).toEqual(['trending', [450, 1200]]);
});

test('a filter is stored half a second after its last change: the browser may go back by itself, and then reload', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const written = vi.spyOn(history, 'replaceState');
  // The changes come 100 ms apart and each restarts the wait, so ten seconds pass without a write.
  for (let price = 0; price < 100; price++) {
    setExtra(prices, [price, 1200]);
    vi.advanceTimersByTime(100);
  }
  expect(written).not.toHaveBeenCalled();
  // The loop has already let 100 ms pass since the last change; 400 more complete the half second.
  vi.advanceTimersByTime(400);
  expect(current().state).toMatchObject({ extra: { values: { prices: [99, 1200] } } });
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a search within a page is closed and opened by "back" and "forward", also with unsaved changes', async () => {
  // Refuses each time it is asked, so a step within the page would fail here if it counted as
  // leaving. `handleUserSteps` doesn't ask while the address is that of the current page.
  const release = guardLeaving(() => false);
  const search = pageExtra<string | undefined>('search', undefined);
  setExtra(filter, 'prized');
  openExtra(search, '');
  setExtra(search, 'grid');
  const after = async (step: () => void) => {
    step();
    for (let count = 0; count < 4; count++) await moment();
    return [currentLocation()?.name, currentExtra(filter), currentExtra(search)];
  };
  expect(await after(() => closeExtra(search))).toEqual(['portfolio', 'prized', undefined]);
  // The search is still found ahead with its text, so closing it was a step back in the history
  // and not a change to the entry.
  expect(await after(() => history.go(1))).toEqual(['portfolio', 'prized', 'grid']);
  release();
});

test('"back" leads the next user to no page or filter of the last one', async () => {
  const signIn = (userId: string | null) => {
    setSession({ ...signedOut, userId });
    setRouteContext({ ...context, isSignedIn: userId !== null });
  };
  signIn('u1');
  await navigate('teams', { extra: filter.with('prized') });
  await navigate('quick-swap', { extra: filter.with('trending') });
  signIn(null);
  signIn('u2');
  // Read before the step back: the page shown right after the sign-in must be as clean of the last
  // user's filter as the one "back" leads to.
  const seen = [currentExtra(filter)];
  goBack('lobby');
  await moment();
  await moment();
  expect([...seen, currentExtra(filter)]).toEqual(['none', 'none']);
  expect(current().url).toBe('#/motorsport/2026/lobby/all');
  // What the page shows isn't enough: a value left in the entry's state would stay in the tab for
  // the next user.
  expect(JSON.stringify(current().state)).not.toMatch(/prized|trending/);
});

test('after a back end has ended a session, the same user returns to the same page, but no other user does', async () => {
  // `isEnded` tells a session that the back end has ended from one that the user has left by
  // signing out; the page is kept for the former alone.
  const change = (userId: string | null, isEnded = false) => {
    setSession({ ...signedOut, userId, isEnded });
    setRouteContext({ ...context, isSignedIn: userId !== null });
    return [currentLocation()?.name, currentExtra(filter)];
  };
  const leave = async (isEnded: boolean) => {
    change('u1');
    await navigate('quick-swap', { extra: filter.with('prized') });
    expect(change(null, isEnded)).toEqual(['login', 'none']);
  };
  await leave(true);
  // A detour over the other pages for signed-out users mustn't lose the page that waits.
  await navigate('forgot-password');
  await navigate('login');
  expect(change('u1')).toEqual(['quick-swap', 'prized']);
  // The waiting page was used up by the sign-in, so the start page is the lobby again.
  await navigate('index');
  expect(currentLocation()?.name).toBe('lobby');

  await leave(true);
  // The sign-in of another user discards the page for good: when 'u1' comes back afterwards, it
  // isn't offered any more.
  expect(change('u2')).toEqual(['lobby', 'none']);
  change(null);
  expect(change('u1')).toEqual(['lobby', 'none']);
  await leave(false);
  expect(change('u1')).toEqual(['lobby', 'none']);
});

test.each([
  ['lobby/game', 'signed out', false],
  ['lobby/game', 'was signed out', true],
  ['zk/transactions', 'signed out', false],
] as const)(
  '"back" on the sign-in page, to %s: after the sign-in, only the user who %s finds it',
  async (name, _, isEnded) => {
    const change = (userId: string | null) => {
      setSession({ ...signedOut, userId, isEnded: userId === null && isEnded });
      setRouteContext({ ...context, isSignedIn: userId !== null });
      return [currentLocation()?.name, currentExtra(filter)];
    };
    const signInAfterBack = async (userId: string) => {
      change('u1');
      const params = { lobbyType: 'leagues', gameType: 'league', gameUid: 'U' };
      await navigate(name, { params, extra: filter.with('prized') });
      // Puts a page on top, so that "back" after the sign-out leads to `name`, which shows the
      // sign-in page instead.
      await navigate('quick-swap');
      change(null);
      goBack('lobby');
      await moment();
      await moment();
      expect(currentLocation()?.name).toBe('login');
      return change(userId);
    };
    // The user returns to the page that "back" has led to, and not to 'quick-swap', where the
    // session ended.
    expect(await signInAfterBack('u1')).toEqual([name, 'prized']);
    expect(await signInAfterBack('u2')).toEqual(['lobby', 'none']);
  },
);

test('what an earlier release has stored in the tab is found after an update', async () => {
  const change = (userId: string | null) => {
    setSession({ ...signedOut, userId, isEnded: userId === null });
    setRouteContext({ ...context, isSignedIn: userId !== null });
    return currentLocation()?.name;
  };
  change('u1');
  // This object and those below are written out by hand because they are a format that tabs hold
  // during an update. They must not follow a change of the code: the app has to go on reading them
  // as they are.
  const later = { address: '/motorsport/2026/teams', seenAt: Date.now() - 7 * DAY, isRight: true, isUnsaved: false };
  const extra = { userId: 'u1', values: { filter: 'prized' } };
  const state = { index: 99, isTwin: false, extra, later };
  // Places the entry ahead of the current one without telling the app, as if it were left from
  // before the update; the step forward then finds it.
  visited.entries.splice(visited.at + 1, Number.POSITIVE_INFINITY, { state, url: '#/motorsport/2026/teams?period=6' });
  history.go(1);
  await moment();
  expect([currentLocation()?.address, currentExtra(filter)]).toEqual(['/motorsport/2026/teams', 'prized']);

  change(null);
  const visit = { userId: 'u1', address: '/motorsport/2026/portfolio/quick-swap', extras: {} };
  // Set after the sign-out, so that this visit is the one that the sign-in finds.
  sessionStorage.setItem('interrupted-visit', JSON.stringify(visit));
  expect(change('u1')).toBe('quick-swap');
});

test('if the session has ended while the user was away, the next race opens after the sign-in', async () => {
  const change = (userId: string | null, gamePeriodId: string) => {
    const season = { uuid: '2026', competitionUuid: 'motorsport', gamePeriodId, unlockedGamePeriodId: null } as Season;
    setSession({ ...signedOut, userId, isEnded: userId === null });
    setRouteContext({ ...context, isSignedIn: userId !== null, isCurrent: true, season });
    return currentLocation()?.address;
  };
  vi.useFakeTimers({ toFake: ['Date'] });
  change('u1', '6');
  await navigate('teams');
  // The user has begun on the page, which would otherwise hold its race at '6'. After a week away
  // and a new sign-in, '7' is opened nevertheless.
  pinAddress();
  vi.setSystemTime(Date.now() + 7 * DAY);
  for (const listener of onView) listener();
  expect(change(null, '6')).toBe('/authentication/login');
  expect(change('u1', '7')).toBe('/motorsport/2026/teams?period=7');
  vi.useRealTimers();
});

test('inside a host app, a page keeps its filters while the host renews the session', async () => {
  const change = (userId: string | null, isEnded = false) => {
    setSession({ ...signedOut, userId, isEnded });
    setRouteContext({ ...context, isHosted: true, isSignedIn: userId !== null });
    return [currentLocation()?.name, currentExtra(filter)];
  };
  change('u1');
  setExtra(filter, 'prized');
  // Compares the name alone: inside a host the page stays, where it would else give way to the
  // sign-in page.
  expect(change(null, true)[0]).toBe('portfolio');
  expect(change('u1')).toEqual(['portfolio', 'prized']);
  change(null, true);
  // Another user stays on the page too, but doesn't get the filter.
  expect(change('u2')).toEqual(['portfolio', 'none']);
});

test('a page is still the same one after `completeQuery` has added to its address', async () => {
  const isStillHere = rememberPage();
  completeQuery({ period: '7' });
  expect([current().url, isStillHere()]).toEqual(['#/motorsport/2026/portfolio?period=7', true]);
  // A period given to `navigate` makes another page of the same route, unlike one added by
  // `completeQuery`.
  await navigate('portfolio', { query: { period: '8' } });
  expect(isStillHere()).toBe(false);
});

test('a page that waits for the competitions is found once they are loaded', async () => {
  setRouteContext({ ...context, competitions: [] });
  await navigate('shared-game', {
    params: { competition: 'motorsport', season: '2026', gameType: 'league', gameUid: 'U' },
  });
  // With no competitions known, the address can't be checked yet, and the param holds this
  // placeholder until they arrive.
  expect(currentLocation()?.params.competition).toBe('<loading>');
  const find = () => {
    setRouteContext(context);
    return current().url;
  };
  expect(find()).toBe('#/motorsport/2026/lobby/leagues/league/U');

  setRouteContext({ ...context, competitions: [] });
  await navigate('quick-swap', { params: { competition: '<loading>' } });
  await navigate('portfolio', {}, { replace: true }); // the app's "back", where it was opened there
  expect(find()).toBe('#/motorsport/2026/portfolio');
});

test('a page that was left while it waited for the competitions is not opened later', async () => {
  setRouteContext({ ...context, competitions: [] });
  await navigate('quick-swap');
  await navigate('teams', {}, { replace: true });
  setRouteContext(context);
  expect(current().url).toBe('#/motorsport/2026/teams');
});

test('a push message about a competition that is gone is taken to be about the current one', async () => {
  const competitions = ['motorsport', 'zud'].map((uuid) => ({ uuid, seasons: ['2026'] }));
  // The scope names the second competition, so the result shows that the current one is taken and
  // not the first in the list.
  setRouteContext({ ...context, competitions, fetchCount: 1, scope: { competitionUuid: 'zud', seasonUuid: '2026' } });
  await navigate('push-message', { query: { item_type: 'league', item_id: '1', competition_uuid: 'gone' } });
  // The count is unchanged, so the list is still the old one and 'gone' might yet turn up. The
  // next call, with 2, shows that a new list lacks it too.
  setRouteContext({ ...context, competitions, fetchCount: 1 }); // while the back end is asked, the page is about none
  setRouteContext({ ...context, competitions, fetchCount: 2 });
  expect(currentLocation()?.address).toBe('/zud/2026/lobby/leagues/league/1');
});

test('the season and race that an address leaves out are updated until the user has begun on the page', async () => {
  const receiveSeason = (newest: string, gamePeriodId: string, fetchCount: number) => {
    const season = { uuid: newest, competitionUuid: 'motorsport', gamePeriodId, unlockedGamePeriodId: null } as Season;
    setRouteContext({
      ...context,
      fetchCount,
      season,
      competitions: [{ uuid: 'motorsport', seasons: [newest, '2024'] }],
    });
    // The number of entries shows that an update replaces the current entry: one that was pushed
    // would put an outdated address behind "back".
    return [current().url, visited.entries.length];
  };
  receiveSeason('2025', '12', 1);
  await navigate('teams', { params: { season: '<loading>' } });
  const places = visited.entries.length;
  expect(current().url).toBe('#/motorsport/2025/teams?period=12');
  expect(receiveSeason('2026', '1', 2)).toEqual(['#/motorsport/2026/teams?period=1', places]);
  // From here on the address is the user's: period '2' arrives and the page stays with '1'.
  pinAddress();
  expect(receiveSeason('2026', '2', 3)).toEqual(['#/motorsport/2026/teams?period=1', places]);

  // The list holds 2026 and 2024, so 2027 has to wait, and is opened once the next list has it.
  // 2028 is missing from the list after that, so the newest season, 2027, takes its place.
  await navigate('lobby', { params: { season: '2027', lobbyType: 'all' } });
  expect(currentLocation()?.params.season).toBe('<loading>');
  expect(receiveSeason('2027', '1', 4)).toEqual(['#/motorsport/2027/lobby/all', places + 1]);
  await navigate('lobby', { params: { season: '2028', lobbyType: 'all' } });
  expect(receiveSeason('2027', '1', 5)).toEqual(['#/motorsport/2027/lobby/all', places + 2]);
});

test('a period that the app has added to an address is looked up again if it may be old, a chosen one is not', async () => {
  const receiveSeason = (gamePeriodId: string, isCurrent: boolean) => {
    const season = { uuid: '2026', competitionUuid: 'motorsport', gamePeriodId, unlockedGamePeriodId: null } as Season;
    setRouteContext({ ...context, isCurrent, season });
  };
  const period = () => currentLocation()?.query.period;
  // Leaves the page, lets `days` pass, has the back end name `open` as the current period, and
  // returns. The address is pinned first, so a new period can't come from an update of an
  // untouched page.
  const comeBackAt = async (open: string, days = 0) => {
    pinAddress();
    await navigate('portfolio');
    vi.setSystemTime(Date.now() + days * DAY);
    receiveSeason(open, true);
    goBack('lobby');
    await moment();
    await moment();
    return period();
  };
  vi.useFakeTimers({ toFake: ['Date'] });
  receiveSeason('6', false);
  await navigate('teams');
  expect(period()).toBe('6');
  // '6' came from a season not marked as current, so it is looked up again at once. '7' was
  // current when the page was left: it holds on a return the same day and gives way to '8' a day
  // later.
  expect(await comeBackAt('7')).toBe('7');
  expect(await comeBackAt('8'), 'it was right when it was left').toBe('7');
  expect(await comeBackAt('8', 1)).toBe('8');
  expect(await comeBackAt('9')).toBe('8');

  const wakeUpLater = () => {
    vi.setSystemTime(Date.now() + DAY);
    for (const listener of onView) listener();
    return period();
  };
  pinAddress();
  expect(wakeUpLater()).toBe('9');
  // The user has picked this period, so unlike the '9' before it, it outlasts a day away.
  await navigate('teams', { query: { period: '7' } }, { isChosen: true });
  expect(wakeUpLater()).toBe('7');

  setRouteContext({ ...context, isSignedIn: false });
  expect(addressBar.entry().later, 'the next user was never there').toBeUndefined();
  vi.useRealTimers();
});

test.each([
  ['a push message', '#/push-message?item_type=lineup&item_id=2', '#/motorsport/2026/lineups/lineup/2/edit'],
  ['a bookmark', '#/motorsport/2026/portfolio', '#/motorsport/2026/portfolio'],
])(
  'after the sign-in, %s opens what it is about, even if another tab was opened for something else',
  async (_, asked, found) => {
    const inOtherTab = { address: '/league/motorsport/2026/U', until: Date.now() + 60_000 };
    const kept = storage();
    // Local storage is shared between tabs, which is how the invitation gets here; session storage
    // belongs to this tab and starts empty.
    vi.stubGlobal('localStorage', kept);
    vi.stubGlobal('sessionStorage', storage());
    setRouteContext({ ...context, isSignedIn: false });
    kept.setItem('invitation', JSON.stringify(inOtherTab));
    history.pushState(null, '', asked);
    // `pushState` doesn't report a step, so the listeners are called by hand, as a browser does
    // when the user opens an address.
    for (const listener of onStep) listener();
    expect(current().url).toBe('#/authentication/login');
    vi.resetModules(); // the phone has thrown the page away
    (await import('./navigation')).setRouteContext(context);
    expect(current().url).toBe(found);
  },
);

test('a link waits until the user is verified, even if the app is reloaded, which at first takes the user for verified', async () => {
  const waitingPage = JSON.stringify({ address: '/motorsport/2026/teams' });
  vi.stubGlobal('sessionStorage', storage(new Map([['interrupted-visit', waitingPage]])));
  history.pushState(null, '', '#/tessary/get-verified');
  vi.resetModules();
  const app = await import('./navigation');
  // The first false is what a reloaded app assumes, the true what it then learns, the last false
  // the verification. The waiting page mustn't be used up by the first.
  for (const needsVerification of [false, true, false]) app.setRouteContext({ ...context, needsVerification });
  await app.navigate('index');
  expect(current().url).toBe('#/motorsport/2026/teams');
});

test.each([
  ['opens after the sign-in, even if the app was closed', {}, '#/motorsport/2026/lobby/leagues/league/U'],
  ['opens only once', { isServed: true }, '#/motorsport/2026/lobby/all'],
])('an invitation %s', async (_, more, found) => {
  const kept = JSON.stringify({ address: '/league/motorsport/2026/U', until: Date.now() + 60_000, ...more });
  // Answers with the invitation whatever name is asked for, and forgets what is written, so
  // `isServed` comes from the table alone.
  vi.stubGlobal('localStorage', { getItem: () => kept, setItem: () => {} });
  history.pushState(null, '', '#/');
  vi.resetModules();
  const opened = await import('./navigation');
  opened.setRouteContext(context);
  expect(current().url).toBe(found);
});

test('after a reload, a page keeps what is set there; a week later, it is about the next race unless the user has chosen one', async () => {
  const season = {
    uuid: '2026',
    competitionUuid: 'motorsport',
    gamePeriodId: '7',
    unlockedGamePeriodId: null,
  } as Season;
  const reload = async (days = 0) => {
    // Plays the closing of the app, which must store a filter set just before. The list is
    // emptied, so that the next reload calls the listeners of the new instance alone.
    for (const listener of onUnload.splice(0)) listener({ preventDefault() {} });
    vi.setSystemTime(Date.now() + days * DAY);
    vi.resetModules();
    // These hide the imports of the same names above, which belong to the first instance and know
    // nothing of the new one's page.
    const { startNavigation } = await import('./back');
    const { currentLocation, navigate, setRouteContext } = await import('./navigation');
    const extras = await import('./page-extra');
    startNavigation();
    setRouteContext({ ...context, isCurrent: true, season });
    const set = () => extras.setExtra(filter, 'prized');
    return { navigate, set, found: [currentLocation()?.address, extras.currentExtra(filter)] };
  };
  vi.useFakeTimers({ toFake: ['Date'] });
  let app = await reload();
  await app.navigate('teams', { query: { period: '6' } }, { isChosen: true });
  app.set();
  app = await reload(7);
  // A week has passed and the season's period is '7', but '6' was opened with `isChosen` and
  // stays.
  expect(app.found).toEqual(['/motorsport/2026/teams?period=6', 'prized']);

  const team = { params: { slot: '1' }, query: { period: '7' } };
  await app.navigate('teams/team/edit', team);
  await app.navigate('teams/team/view', team, { replace: true }); // as the page does at the deadline
  app = await reload();
  expect(app.found).toEqual(['/motorsport/2026/teams/team/1/view?period=7', 'none']);
  app = await reload(7);
  // No one chose period '7', so after a week the address drops it. The view that took the editor's
  // place at the deadline gives way to the editor again, as the next race can still be edited.
  expect(app.found).toEqual(['/motorsport/2026/teams/team/1/edit', 'none']);
  vi.useRealTimers();
});
