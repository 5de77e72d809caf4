/*
 * Runs device registration against mocks of the push platform and of `operate`, so that each test
 * decides what the browser allows, which token it gives and when the account service answers.
 * Results are read from the calls of `operate`. The module keeps its running state between tests,
 * so a registration has to settle before the next test, or later calls would only queue behind it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { allowPushMessages, registerDevice } from './push-messages';
import { setSession } from './store/session';

/** Stands in for the browser's push messages and for the worker. */
const { push, operate } = vi.hoisted(() => ({
  push: { isPushSupported: vi.fn(), isPushAllowed: vi.fn(), askToAllowPush: vi.fn(), fetchPushToken: vi.fn() },
  operate: vi.fn(),
}));
// Vitest moves `vi.mock` above the imports, so the mocks have to come from `vi.hoisted`.
vi.mock('../platform/push', () => push);
vi.mock('./store/use-store', () => ({ operate }));
vi.stubGlobal('navigator', { userAgent: 'Firefox' });

const signIn = (userId: string | null) => setSession({ userId } as Parameters<typeof setSession>[0]);
const registeredTokens = () => operate.mock.calls.map(([, { fcmToken }]) => fcmToken);

beforeEach(() => {
  // This drops return values as well as calls, so the defaults have to follow it.
  vi.resetAllMocks();
  push.isPushSupported.mockReturnValue(true);
  push.isPushAllowed.mockReturnValue(true);
  push.fetchPushToken.mockResolvedValue('a');
  signIn('u1');
});

test('only `allowPushMessages` asks for the permission, and no device is registered without it', async () => {
  push.isPushAllowed.mockReturnValue(false);
  await registerDevice();
  expect(push.askToAllowPush).not.toHaveBeenCalled();
  push.askToAllowPush.mockResolvedValueOnce(false);
  expect(await allowPushMessages()).toBe('refused');
  expect(push.fetchPushToken).not.toHaveBeenCalled();

  // The permission has to turn on here too, because `register` asks `isPushAllowed` again before
  // it fetches a token.
  push.askToAllowPush.mockImplementation(async () => push.isPushAllowed.mockReturnValue(true));
  expect(await allowPushMessages()).toBe('allowed');
  await vi.waitFor(() => expect(registeredTokens()).toEqual(['a']));
  push.isPushSupported.mockReturnValue(false);
  expect(await allowPushMessages()).toBe('unavailable');
});

// The first one contains both Chrome and Safari, and Chrome comes first in `browsers`; its "Linux"
// is passed over because Android follows.
test.each([
  ['Mozilla/5.0 (Linux; Android 14; K) AppleWebKit/537.36 Chrome/126.0.0.0 Mobile Safari/537.36', 'Chrome (Android)'],
  ['Mozilla/5.0 (X11; Linux x86_64; rv:127.0) Gecko/20100101 Firefox/127.0', 'Firefox (Linux)'],
])('a browser with the user agent "%s" is registered as "%s"', async (userAgent, name) => {
  vi.stubGlobal('navigator', { userAgent });
  await registerDevice();
  expect(operate).toHaveBeenCalledWith('registerDevice', expect.objectContaining({ name }));
});

test('a token or a user that changes during a registration is registered after it, even if it fails', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const answers: ((error?: Error) => void)[] = [];
  const answer = (error?: Error) => answers.at(-1)?.(error);
  operate.mockImplementation(
    () => new Promise<void>((resolve, reject) => answers.push((error) => (error ? reject(error) : resolve()))),
  );
  const registrations = registerDevice();
  await vi.waitFor(() => expect(registeredTokens()).toEqual(['a']));
  push.fetchPushToken.mockResolvedValue('b');
  void registerDevice();
  // Gives a second run time to show up, if one had started beside the first.
  await new Promise(setImmediate);
  expect(registeredTokens()).toEqual(['a']);
  answer(new Error('No answer'));
  await vi.waitFor(() => expect(registeredTokens()).toEqual(['a', 'b']));

  // The extra run finds `u1 b` registered already and sends nothing.
  void registerDevice(); // nothing is new
  answer();
  await registrations;
  expect(registeredTokens()).toEqual(['a', 'b']);

  // A new run starts with nothing `registered`, so the same token is sent again.
  void registerDevice();
  await vi.waitFor(() => expect(registeredTokens()).toEqual(['a', 'b', 'b']));
  // The token stays `b`, but `u2 b` differs from `u1 b`.
  signIn('u2');
  void registerDevice();
  answer();
  await vi.waitFor(() => expect(registeredTokens()).toEqual(['a', 'b', 'b', 'b']));
  answer();
});
