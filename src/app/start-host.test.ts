import { expect, test, vi } from 'vitest';
import { setSession } from '../foundation/session';
import { provideHost } from '../platform/host-app';
import { loadSettings } from '../shared/environment';
import { RequestException } from '../shared/errors';
import { useHostCondition } from './host-condition';

const signIn = vi.fn(async (_: string, { jwt }: { jwt: string }) => {
  if (jwt === 'old') throw new RequestException(401, { jwt: ['The token has expired'] });
});
vi.mock('../foundation/use-store', () => ({ operate: signIn }));
vi.mock('../foundation/app-settings', () => ({
  appSettings: loadSettings({ VITE_SETTINGS: '{"options":{"isNetworkApp":true}}' }),
}));

const session = (userId: string | null, isEnded = false) =>
  setSession({
    ...{ isClosed: false, isSuspended: false, suspendedAt: null, suspendedUntil: null, isFromElsewhere: false },
    ...{ userId, isEnded, needsVerification: false, needsLogIn: false },
  });

test('the host is asked for another token when one is refused or the session ends, but not without end', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const asked: unknown[] = [];
  provideHost(async (...question) => {
    asked.push(question);
    return question[0] === 'getAuthToken' ? 'old' : 'new';
  });
  session(null);
  const { followHost } = await import('./start-host');
  await followHost();
  expect(asked.splice(0)).toEqual([
    ['getAuthToken', undefined],
    ['requestNewAuthToken', 'The token has expired'],
  ]);

  session('ann');
  vi.advanceTimersByTime(3_600_000);
  session(null, true);
  await expect.poll(() => signIn.mock.calls.length).toBe(3);
  expect(asked).toHaveLength(1);
  expect(useHostCondition.getState()).toBe('fine');

  session('ann');
  session(null, true);
  expect(useHostCondition.getState()).toBe('refused');
  expect(asked).toHaveLength(1);
});
