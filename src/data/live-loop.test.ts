/*
 * Checks when the live loop sends requests, by moving a fake clock and counting those whose path
 * contains `/live`. Each test starts a loop on a stubbed back end, gives it periods to follow, and
 * compares the running total after each step. The total never resets, so an unchanged number means
 * that no request was sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LiveLoop } from './live-loop';
import { loadLaterData } from './load-later-data';
import { signIn, testServices } from './test-services';

// `setImmediate` stays real, because `countAfter` needs it to let pending work finish while the
// clock stands still.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
afterEach(() => void vi.useRealTimers());

const weekend = { competitionUuid: 'motorsport', seasonUuid: '2026', gamePeriodId: '6', isOverall: false };
const live = (seconds?: number) => ({ body: { live_stat: { live_stats_polling_interval_seconds: seconds } } });
const refused = (title: string) => ({ status: 422, body: { errors: [{ title }] } });

type BackEnd = Parameters<typeof testServices>[0];

/** A loop with a stubbed back end. `countAfter` resolves to the number of its requests for points. */
async function start(answer: () => ReturnType<NonNullable<BackEnd>>) {
  const { services, sent } = await testServices(({ path }) =>
    path.includes('/live') ? answer() : { status: path.includes('/boosters') ? 404 : 200, body: {} },
  );
  await loadLaterData(); // loading takes real time, which fake timers don't pass
  const loop = new LiveLoop(services);
  const countAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    // Replies pass through several asynchronous steps before the loop sets its next timer; these
    // turns let them finish. So `countAfter(0)` settles the loop without moving the clock.
    for (let turn = 0; turn < 50; turn++) await new Promise(setImmediate);
    return sent.filter(({ path }) => path.includes('/live')).length;
  };
  return { loop, countAfter, services };
}

// In the first row, 30 is less than 60, so the loop polls again at once, then at 30 and 60
// seconds: 2, 2, 3, 4. In the second, the next poll comes at 40. A month in milliseconds overflows
// `setTimeout`, which would fire at once without the cap of a day.
test.each([
  ['wants more requests than its season', 60, live(30), [2, 2, 3, 4]],
  ['wants fewer requests than its season', 10, live(40), [1, 1, 2, 2]],
  ['names no interval', 30, live(), [1, 1, 2, 3]],
  ['names no interval, like its season', undefined, live(), [1, 1, 1, 1]],
  ['always sends 0 as the interval', 0, live(0), [1, 1, 1, 1]],
  ['wants one request a month', 30, live(2_600_000), [1, 1, 1, 1]],
  ['is closed', 30, { body: { live_stat: { closed: true } } }, [1, 1, 2, 3]],
  ['fails', 30, { status: 500 }, [1, 1, 2, 3]],
  ['reports that nothing is live', 30, refused('Cannot see live while season is not locked'), [1, 1, 1, 1]],
])('the pauses for a back end that %s', async (_, interval, answer, counts) => {
  const { loop, countAfter } = await start(() => answer);
  loop.follow([{ ...weekend, interval }]);
  const pollCounts = [];
  for (const seconds of [0, 29, 12, 20]) pollCounts.push(await countAfter(seconds)); // after 0, 29, 41 and 61 seconds
  expect(pollCounts).toEqual(counts);
});

test('the loop waits for a slow answer, and pauses while the page is hidden or no user is signed in', async () => {
  let answer = (_: ReturnType<typeof live>) => {};
  const { loop, countAfter, services } = await start(
    () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  );
  loop.follow([{ ...weekend, interval: 5 }]);
  // This poll finds a request under way and sends none. The 5 seconds count only from the answer.
  loop.resume();
  expect(await countAfter(9)).toBe(1);
  answer(live());
  expect(await countAfter(0)).toBe(1);
  expect(await countAfter(6)).toBe(2);
  answer(live());

  loop.setInFront(false);
  expect(await countAfter(60)).toBe(2);
  loop.setInFront(true);
  expect(await countAfter(0)).toBe(3);
  answer(live());
  await countAfter(0);

  loop.follow([]);
  expect(await countAfter(60)).toBe(3);
  await signIn(services, null);
  loop.follow([weekend]);
  expect(await countAfter(60)).toBe(3);
});

test('a request that died while the phone slept is repeated at once; a new screen restarts a loop that has ended', async () => {
  let answer: ReturnType<NonNullable<BackEnd>> = new Promise((resolve) => setTimeout(resolve, 9000, { status: 500 }));
  const { loop, countAfter } = await start(() => answer);
  loop.follow([{ ...weekend, interval: 30 }]);
  // Both calls poll during the first request, which marks it for a retry at once. It fails at 9
  // seconds, so the second request comes then and not at 39.
  loop.setInFront(false);
  loop.setInFront(true);
  expect(await countAfter(8)).toBe(1);
  answer = refused('Cannot see live while season is not locked');
  expect(await countAfter(2)).toBe(2);
  expect(await countAfter(60)).toBe(2);

  answer = live();
  loop.follow([{ ...weekend, interval: 30 }]);
  // An equal list is ignored while a request is under way, and below while a timer is set.
  // Otherwise the new array would cause a further request.
  loop.follow([{ ...weekend, interval: 30 }]);
  expect(await countAfter(29)).toBe(3);
  loop.follow([{ ...weekend, interval: 30 }]);
  expect(await countAfter(0)).toBe(3);
});
