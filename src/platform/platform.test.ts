import { afterEach, expect, test, vi } from 'vitest';
import { loadSettings } from '../shared/environment';
import { createAttestation } from './attestation';
import { withoutSecrets } from './error-reports';
import { openExternalLink } from './external-link';
import { createHostApp, provideHost } from './host-app';
import { openSecrets } from './secrets';

// Stubs, fake timers and the provided host outlive a test, as `provideHost` sets a variable of its
// module. Without this, the next test would start with them.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  provideHost(undefined);
});

test('a report holds no token or address of a picture, wherever it stood', () => {
  const metadata: { self?: object } = {};
  // The object contains itself, so a walk that follows every reference without a check would never
  // end.
  metadata.self = metadata;
  const report = withoutSecrets({
    type: undefined,
    message: 'No answer from /resend?jwt=abc&page=2',
    request: { url: 'https://app/#/reset-password/abc' },
    breadcrumbs: [{ data: { from: '/#/verify-email/abc?x=1', to: '/#/lobby' } }],
    extra: { invoker: 'IMG[src="https://account/papers/1?x=1"].onload' },
    sdkProcessingMetadata: metadata,
  });
  expect(report).toEqual({
    type: undefined,
    message: 'No answer from /resend?jwt=(hidden)&page=2',
    request: { url: 'https://app/#/reset-password/(hidden)' },
    breadcrumbs: [{ data: { from: '/#/verify-email/(hidden)?x=1', to: '/#/lobby' } }],
    extra: { invoker: 'IMG[src=(hidden)].onload' },
    sdkProcessingMetadata: metadata,
  });
});

test('a link for the in-app browser gets "iab" in its query, and only web pages and mails open', () => {
  const open = vi.fn();
  vi.stubGlobal('window', { open });
  const site = 'https://example.com/rules';
  // The query ends at the first "#". In the last case the "?" after it doesn't count, and "&iab"
  // goes between "a=1" and "#points?".
  for (const end of ['', '?a=1', '#points', '?a=1#points?']) openExternalLink(site + end, { inAppBrowser: true });
  openExternalLink('mailto:a@example.com?subject=b', { inAppBrowser: true });
  openExternalLink(site);
  expect(open.mock.calls.map(([address]) => address)).toEqual([
    `${site}?iab`,
    `${site}?a=1&iab`,
    `${site}?iab#points`,
    `${site}?a=1&iab#points?`,
    'mailto:a@example.com?subject=b',
    site,
  ]);
  // "/rules" has no base address, so it can't be parsed and has no protocol. The other two parse,
  // but their protocols aren't in the list.
  for (const address of ['/rules', 'javascript:alert(1)', 'data:text/html,a'])
    expect(() => openExternalLink(address)).toThrow(`Could not launch ${address}`);
  // Four ends, the mail and the plain site make six: a refused address throws before
  // `window.open`.
  expect(open).toHaveBeenCalledTimes(6);
});

test('a request waits up to 5 seconds for the first attestation, and not at all without a service', async () => {
  expect(await createAttestation(loadSettings({})).token()).toBe('');

  vi.useFakeTimers();
  const service = { VITE_FIREBASE: '{"apiKey":"a"}', VITE_CAPTCHA_KEY: 'b' };
  const attestation = createAttestation(loadSettings(service));
  // Both are requested before anything is received, so one answer must release every waiting
  // caller.
  const [first, second] = [attestation.token(), attestation.token()];
  attestation.receive('one');
  expect(await Promise.all([first, second])).toEqual(['one', 'one']);
  attestation.receive('two');
  expect(await attestation.token()).toBe('two');

  const late = createAttestation(loadSettings(service)).token();
  await vi.advanceTimersByTimeAsync(5000);
  expect(await late).toBe('');
});

test('if the browser never opens its database, secrets are kept in memory', async () => {
  vi.useFakeTimers();
  // This request never calls `onsuccess` or `onerror`, so only the timeout can end the wait.
  vi.stubGlobal('indexedDB', { open: () => ({}) });
  const opening = openSecrets();
  // Opening is tried twice: 5000 ms, a pause of 300 ms, then 5000 ms again. Memory takes over
  // after 10,300 ms.
  await vi.advanceTimersByTimeAsync(20_000);
  const secrets = await opening;
  // The write must come first: the store in memory got the timeout as its fault, and `read` throws
  // that until something is written.
  await secrets.write('session', 'text');
  expect([secrets.isPersistent, await secrets.read('session')]).toEqual([false, 'text']);
});

test('the host app is asked for its token once, and not at all if the settings name none', async () => {
  const invoke = vi.fn(async (method: string, reason?: string) => {
    if (reason === 'closed') throw new Error('The host refuses');
    return method;
  });
  provideHost(invoke);
  expect(await createHostApp(loadSettings({})).getAuthToken()).toBeUndefined();
  expect(invoke).not.toHaveBeenCalled();

  const host = createHostApp(loadSettings({ VITE_SETTINGS: '{"options":{"isNetworkApp":true}}' }));
  // The second call starts after the first has stored its token, so it needs no call to the host.
  expect([await host.getAuthToken(), await host.getAuthToken()]).toEqual(['getAuthToken', 'getAuthToken']);
  expect(invoke).toHaveBeenCalledTimes(1);
  expect(await host.requestNewAuthToken('expired')).toBe('requestNewAuthToken');
  expect(await host.getAuthToken()).toBe('requestNewAuthToken');
  // The refusal becomes undefined and also replaces the stored token.
  expect(await host.requestNewAuthToken('closed')).toBeUndefined();
});
