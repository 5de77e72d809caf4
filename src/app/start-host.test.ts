/*
 * Tests how the app signs in the user of a host app: which tokens it asks for, and which host
 * condition results. `provideHost` supplies a fake host, and a mock of `operate` accepts or
 * refuses its tokens by their text. The mock never changes the session, so the tests do that
 * themselves. `start-host` is imported only inside the tests, once the mocks and the host are
 * ready.
 */
import { expect, test, vi } from 'vitest';
import { setSession } from '../foundation/store/session';
import { provideHost } from '../platform/host-app';
import { loadSettings } from '../shared/environment';
import { signedOut } from '../shared/session-info';
import { useHostCondition } from './host-condition';

/**
 * Receives every call of `operate`, whatever the operation, so its call count includes them all. A
 * token not listed here, such as `new`, is accepted.
 */
const signIn = vi.fn(async (_: string, { jwt }: { jwt: string }) => {
  // Imported here, so that the classes are the app's own, even after `resetModules`.
  const { AdapterError, failureCodes, RequestException } = await import('../shared/errors');
  if (jwt === 'old') throw new RequestException(401, { jwt: ['The token has expired'] });
  if (jwt === 'suspended') throw new RequestException(403, { status: ['suspended'] });
  if (jwt === 'unverified') throw new AdapterError(failureCodes.notVerified, 'Refused', { base: ['No free play'] });
});
// Vitest moves this above the imports, but the factory runs only when the module is first
// imported. By then, `signIn` must exist.
vi.mock('../foundation/store/use-store', () => ({ operate: signIn }));
vi.mock('../foundation/app-settings', () => ({
  appSettings: loadSettings({ VITE_SETTINGS: '{"options":{"isNetworkApp":true}}' }),
}));

const changeUser = (userId: string | null, isEnded = false) => setSession({ ...signedOut, userId, isEnded });

test('a refused token or an ended session makes the app request a new token, unless the session was short', async () => {
  // Only the date is faked: `expect.poll` below needs real timers to go on polling.
  vi.useFakeTimers({ toFake: ['Date'] });
  const hostCalls: unknown[] = [];
  provideHost(async (...hostCall) => {
    hostCalls.push(hostCall);
    return hostCall[0] === 'getAuthToken' ? 'old' : 'new';
  });
  changeUser(null);
  const { followHost } = await import('./start-host');
  await followHost();
  // `splice(0)` also empties the list, so the counts below cover only later calls.
  expect(hostCalls.splice(0)).toEqual([
    ['getAuthToken', undefined],
    ['requestNewAuthToken', 'The token has expired'],
  ]);

  // The session lasts an hour before it ends, so the app asks for one more token. That makes the
  // third sign-in, after `old` and `new`.
  changeUser('ann');
  vi.advanceTimersByTime(3_600_000);
  changeUser(null, true);
  await expect.poll(() => signIn.mock.calls.length).toBe(3);
  expect(hostCalls).toHaveLength(1);
  expect(useHostCondition.getState()).toBe('fine');

  // This session ends with no time passed. Another token would only repeat that, so the app gives
  // up without asking the host.
  changeUser('ann');
  changeUser(null, true);
  expect(useHostCondition.getState()).toBe('refused');
  expect(hostCalls).toHaveLength(1);
});

test.each([
  ['gives no token at first', [undefined, 'new'], 'fine'],
  ['never gives a token', [undefined, undefined], 'refused'],
  ['has a suspended user', ['suspended'], 'barred'],
  ['has an unverified user', ['unverified'], { reason: 'No free play' }],
])('a host app that %s: tokens %j lead to %j', async (_, tokens, condition) => {
  vi.resetModules(); // forgets the last token
  // After the reset, `start-host` gets new copies of these modules. The ones imported at the top
  // would hold a different host, session and condition.
  const { provideHost: provide } = await import('../platform/host-app');
  const { setSession: updateSession } = await import('../foundation/store/session');
  const { useHostCondition: useCondition } = await import('./host-condition');
  // A copy, since `shift` removes each token as it is handed out.
  const remainingTokens = [...tokens];
  provide(async () => remainingTokens.shift());
  updateSession(signedOut);
  await (await import('./start-host')).followHost();
  expect(useCondition.getState()).toEqual(condition);
  // Proves that the host was asked for each token in the row, including those that are undefined.
  expect(remainingTokens).toEqual([]);
});
