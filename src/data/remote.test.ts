/*
 * Checks how requests are sent and how their answers, refusals and delays are handled, for the
 * game's back end as well as for the user's account. Most tests give `testServices` a function
 * that plays the server, and read from `sent` what has reached it. Tests about raw answers or
 * timeouts replace `fetch` instead. The later tests are about order: they hold one answer back,
 * change the data or the session meanwhile, and then let the answer go. Each of those first waits
 * until `sent` has the expected length, as otherwise the change could come before the request.
 */
import { expect, test, vi } from 'vitest';
import { firstErrorMessage } from '../shared/errors';
import { accountCalls } from './calls/account-calls';
import { sessionOperations } from './operations/session-operations';
import type { RemoteRequest } from './remote';
import type { Services } from './services';
import { signIn, testServices } from './test-services';

/**
 * Becomes the first two parts of the path, as in `/motorsport/2026/games`.
 */
const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };

// A list is sent as one `statuses[]` pair for each item, and an empty query leaves no question
// mark. Each path part is encoded by itself, so the slash in `a/b?c` becomes `%2F` and doesn't
// start another part.
test.each<[RemoteRequest, string]>([
  [
    { scope, path: ['games'], query: { statuses: ['a', 'b'], page: 2 } },
    '/motorsport/2026/games?statuses[]=a&statuses[]=b&page=2',
  ],
  [{ path: ['sports'], query: {} }, '/sports'],
  [{ path: ['leagues', 'a/b?c'], query: { search: 'R&D 100%' } }, '/leagues/a%2Fb%3Fc?search=R%26D%20100%25'],
])('%j goes to its address', async (request, address) => {
  const { services, sent } = await testServices();
  await services.remote.send(request);
  expect(sent[0]?.path).toBe(address);
});

// Encoding leaves dots as they are, so `..` would still lead one level up in an address. Both
// requests must fail before they are sent, which the empty `sent` proves.
test('a path with ".." or an unknown method is not sent', async () => {
  const { services, sent } = await testServices();
  await expect(services.remote.send({ path: ['leagues', '..'] })).rejects.toThrow('may not lead elsewhere');
  // The cast is needed because the type of a request doesn't allow this method.
  const patch = { verb: 'patch', path: ['favourite_competitions'] } as unknown as RemoteRequest;
  await expect(services.remote.send(patch)).rejects.toThrow(
    'The HTTP method patch is not supported by this endpoint: favourite_competitions',
  );
  expect(sent).toEqual([]);
});

// After status and body come the expected code, message and text for the user. An `error_code`
// wins over the status, even as the text '17'. Without one the status counts, but a 500 becomes
// 400. The text comes from `errors` first, so "Taken" beats "Over budget", while empty lists and
// null are skipped. A title that only repeats the status, such as "Bad Request", gives way to its
// detail. The rows with 401, 403, 500 and 503 show the user nothing.
test.each([
  [422, { error_code: 17, error: 'Over budget' }, 17, 'Over budget', 'Over budget'],
  [400, { error_code: 17, error: 'Over budget', errors: { name: ['Taken'] } }, 17, 'Over budget', 'Taken'],
  [403, { error_code: 403, error: 'Forbidden' }, 403, 'Forbidden', undefined],
  [503, { error_code: 17, error: 'Out of memory' }, 17, 'Out of memory', undefined],
  [422, { errors: [{ title: 'Name has been taken' }] }, 422, 'Unprocessable Entity', 'Name has been taken'],
  [422, { errors: { name: [], base: 'This game is full' } }, 422, 'Unprocessable Entity', 'This game is full'],
  [422, { error_code: '17', error: 'Over budget', errors: [null] }, 17, 'Over budget', 'Over budget'],
  [400, { errors: ['Over budget'] }, 400, 'Bad Request', 'Over budget'],
  [400, { errors: [{ title: 'Bad Request', detail: 'Over budget' }] }, 400, 'Bad Request', 'Over budget'],
  [500, { errors: [{ title: 'Internal Server Error' }] }, 400, 'Bad Request', undefined],
  [500, '<html>', 400, 'Bad Request', undefined],
  [401, {}, 401, 'Unauthorized', undefined],
])(
  'a refusal with %s %j has its reason, and only the path of the request',
  async (status, body, code, message, shownMessage) => {
    const { services } = await testServices(() => ({ status, body }));
    const error = await services.remote
      .send({ path: ['teams'], query: { token: 'secret' } })
      .catch((one: unknown) => one);
    // The query is left out of `request`, so the token in it doesn't get into the error.
    expect(error).toMatchObject({ code, message, request: `get teams ${status}` });
    expect(firstErrorMessage(error)).toBe(shownMessage);
  },
);

// What ends the session is the HTTP status 401, not an `error_code` of 401 under a 403. The first
// row is the exception: a lack of free play access refuses the request but keeps the user signed
// in.
test.each([
  [401, { error: 'User has not got free play access', error_code: 401 }, 'ann'],
  [401, { error: 'Missing captcha_token parameter' }, null],
  [401, { message: 'Invalid email or password' }, null],
  [403, { error: 'Unauthorized', error_code: 401 }, 'ann'],
])('after %s %j, %s is signed in', async (status, body, userId) => {
  const { services } = await testServices(() => ({ status, body }));
  await signIn(services, 'ann');
  await expect(services.remote.send({ path: ['teams'] })).rejects.toThrow();
  expect(services.session.userId).toBe(userId);
});

test('a change may be accepted with a plain text, but an HTML page as the answer is a failure', async () => {
  const { services } = await testServices();
  const change = { verb: 'put', path: ['teams', '1'], body: {} } as const;
  // A `Response` has the status 200 unless told otherwise, so only the text tells these two
  // answers apart. Plain text counts as an empty body.
  vi.stubGlobal('fetch', async () => new Response('OK'));
  expect(await services.remote.send(change)).toEqual({ body: {} });
  vi.stubGlobal('fetch', async () => new Response('<html>'));
  await expect(services.remote.send(change)).rejects.toThrow('Unreadable');
});

test.each<[string, (services: Services) => Promise<unknown>, timeout: number]>([
  ['a change', ({ remote }) => remote.send({ verb: 'post', path: ['teams'], body: {} }), 20_000],
  ['the code of a withdrawal', ({ account }) => account.call(accountCalls.verifyWithdrawal('1')), 60_000],
])('%s without an answer fails after its timeout, not earlier', async (_, send, timeout) => {
  const { services } = await testServices();
  // Like the real `fetch`, this rejects with the signal's reason once aborted. Without a signal it
  // would stay pending, and the test would fail.
  const never = (_: string, { signal }: RequestInit) =>
    new Promise((_, fail) => signal?.addEventListener('abort', () => fail(signal.reason)));
  vi.stubGlobal('fetch', never);
  // Faked before the request starts, so that its timeout runs on this clock. Other timer functions
  // stay real.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const onFailure = vi.fn();
  // Not awaited, since it can settle only when the clock below moves on.
  send(services).catch((error) => onFailure(String(error)));
  // For a change this stops at 19 of 20 seconds, where nothing may have failed yet. The next step
  // reaches the limit exactly.
  await vi.advanceTimersByTimeAsync(timeout - 1000);
  expect(onFailure).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  vi.useRealTimers();
  expect(onFailure).toHaveBeenCalledWith(expect.stringContaining('No answer'));
});

test('an answer that has nothing but an error is a refusal, whatever its status', async () => {
  const account = { data: { id: 'ann', attributes: { jwt: 'x' } } };
  // Read anew for each request, so the loop below changes the answer just by assigning to it.
  let refusal: object = {};
  const { services } = await testServices(({ path }) => ({
    body: path.endsWith('/accounts') ? refusal : path === '/sessions' ? {} : account,
  }));
  await signIn(services, null);
  const form = { email: 'a@b.c', password: 'secret-word', firstName: 'Ann', lastName: 'Bee', bornAt: '1990-01-01' };
  for (refusal of [{ error: 'Try later' }, { error_code: 404, error: 'Try later' }])
    await expect(sessionOperations.signUp(form, services)).rejects.toMatchObject({ code: 404 });
  // The account's answer has a token this time, but `/sessions` returns an empty object. The
  // sign-in therefore fails halfway, with the error at the email field.
  await expect(sessionOperations.signIn(form, services)).rejects.toMatchObject({
    errors: { email: [expect.stringContaining('Unexpected error')] }, // the game gave no token
  });
  // Though an account with the id `ann` was received, no half-finished sign-in may remain.
  expect(services.session.state.id).toBeNull();
});

test('a read that was under way during a change is repeated', async () => {
  let [name, answerFirst] = ['old', () => {}];
  const { services, sent } = await testServices(({ verb }) => {
    // Fixed when the request arrives, so the first read holds the old name however late it is
    // answered.
    const body = { name };
    // The change and whatever follows it are answered at once. Only the first read has to wait.
    if (verb === 'PUT' || sent.length > 1) return { body };
    return new Promise((answer) => {
      answerFirst = () => answer({ body });
    });
  });
  const reading = services.remote.send({ path: ['teams'] });
  await expect.poll(() => sent).toHaveLength(1);
  name = 'new';
  await services.remote.send({ verb: 'put', path: ['teams', '1'], body: {} });
  // The old answer arrives after the change is complete. It must be dropped and the read sent
  // again, which then gets the new name.
  answerFirst();
  expect(await reading).toEqual({ body: { name: 'new' } });
});

test('a request that has waited for a renewal is not sent if another user has signed in', async () => {
  let answer = () => {};
  const { services, sent } = await testServices(
    ({ path }) =>
      new Promise((done) => {
        // Only the renewal is held back, and it fails with 503 when released. Other requests are
        // answered immediately.
        answer = () => done({ status: path.endsWith('/refresh') ? 503 : 200, body: {} });
        if (!path.endsWith('/refresh')) answer();
      }),
  );
  // A date in the past, so both requests below need a renewal before they can go out.
  await services.session.update({ expireAt: new Date(0) });
  const waiting = [
    services.remote.send({ verb: 'put', path: ['teams', '1'], body: {} }),
    services.account.call(accountCalls.closeAccount()),
  ].map((one) => one.catch((error: unknown) => error));
  // The one request is the renewal, which both of them wait for.
  await expect.poll(() => sent).toHaveLength(1);
  await signIn(services, 'ann');
  await services.session.update({ expireAt: null });
  answer();
  await Promise.all(waiting);
  // Still only the renewal: neither the change nor the closing of the account may go out in the
  // name of `ann`.
  expect(sent).toHaveLength(1);
});

test('a request whose token is being renewed is repeated with the new one', async () => {
  const account = { data: { id: 'ann', attributes: { jwt: 'new' } } };
  let renew = () => {};
  const { services, sent } = await testServices(({ path }) => {
    // `sent` includes the current request. The renewal is the first and the account request the
    // second, which gets 401. Its repetition is the third and gets the account.
    if (path.endsWith('/accounts/ann')) return sent.length > 2 ? { body: account } : { status: 401, body: {} };
    if (!path.endsWith('/refresh')) return { body: {} };
    return new Promise((answer) => {
      renew = () => answer({ body: account });
    });
  });
  await signIn(services, 'ann');
  await services.session.update({ externalHeaderToken: 'old' });
  // Started first and not awaited, so the account request goes out with the old token while the
  // renewal is still open.
  const renewing = sessionOperations.renewSession(null, services);
  const accountRequest = services.account.call(accountCalls.account('ann'));
  await expect.poll(() => sent).toHaveLength(2);
  renew();
  expect(await accountRequest).toEqual(account);
  await renewing;
  // The 401 didn't sign the user out, and the token is the `jwt` of the renewal's answer.
  expect(services.session.state).toMatchObject({ id: 'ann', externalHeaderToken: 'new' });
});
