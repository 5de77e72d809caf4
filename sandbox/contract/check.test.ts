/*
 * Feeds sample requests and replies to the contract's two checking functions and compares the
 * fault they return with an expected fragment, or with undefined. Each table row names a call,
 * which `split` turns into a method and a full account path, while the last table writes out a
 * game path itself. Nothing is sent anywhere: the rows hold the queries, headers and bodies
 * directly.
 */
import { expect, test } from 'vitest';
import { replyFault, requestFault } from './check';

/**
 * Meets the rules that both back ends share, so a row can spoil one header and get a fault about
 * that one. The id has 43 characters because its pattern takes exactly that many. The token
 * headers are optional and left out.
 */
const headers = {
  accept: 'application/json',
  'content-type': 'application/json',
  'x-version': '1.4.0',
  'x-build': '140',
  'x-app-uid': 'a'.repeat(43),
  'x-project': 'web',
  'x-system': 'android',
};
const login = { user: { email: 'driver@example.com', password: 'secret' }, captcha_action_v3: 'login' };
/**
 * Has a kind but no `doc_type`, which is the fault that the upload row expects. In the PUT row the
 * form is never looked at, as finding the route fails first.
 */
const photo = new FormData();
photo.set('verification_document[kind]', 'selfie');

/**
 * Only the first space is replaced, so 'POST /sessions' becomes 'POST /account/api/v1/sessions'
 * and splits into exactly two parts.
 */
const split = (call: string) => call.replace(' ', ' /account/api/v1').split(' ') as [string, string];
/**
 * A fault starts with the method and path, so a row gives just a fragment of it. Without an
 * expected text, any fault fails the test.
 */
const expectFault = (actual: string | undefined, expected: string | undefined) =>
  expected ? expect(actual).toContain(expected) : expect(actual).toBeUndefined();

// Only the first fault comes back, and headers are checked before query and body. A row that tests
// a body therefore needs correct headers and a correct query.
test.each([
  ['POST /sessions', { body: login }, undefined],
  ['POST /sessions', { body: { ...login, email: '' } }, '"email" in the body is not known'],
  ['POST /sessions', { body: { ...login, user: { password: 'secret' } } }, '"user.email" in the body is missing'],
  ['POST /verification_documents', { body: photo }, '"verification_document[doc_type]" in the body is missing'],
  ['PUT /accounts/close', {}, undefined],
  ['PUT /accounts/close', { body: {} }, 'the body is wrong: Invalid type: Expected undefined but received Object'],
  ['PUT /verification_documents/17', { body: photo }, 'there is no such call'],
  ['GET /balance_changes', { query: 'page=1' }, '"per_page" in the query is missing'],
  ['GET /devices', { headers: { ...headers, 'x-build': '' } }, '"x-build" in the headers is wrong'],
  [
    'GET /devices',
    { headers: { ...headers, authorization: 'Bearer token' } },
    '"authorization" in the headers is wrong',
  ],
  ['POST /sessions/operator', { body: { user: {} } }, '"x-operator-jwt" in the headers is missing'],
])(
  'a request to %s with %o has the expected fault, or none',
  (call, { query, ...sent }: { query?: string; headers?: Record<string, string>; body?: unknown }, fault) => {
    const [method, path] = split(call);
    // `sent` is spread last, so a row's own headers replace the common set as a whole, which is
    // why those rows spread `headers` themselves. A row without a query gets an empty one.
    expectFault(requestFault(method, path, { query: new URLSearchParams(query), headers, ...sent }), fault);
  },
);

// Statuses below 300 are held against the reply, others against the refusal. The 404 for a device
// passes through the general refusal: the call's own one has `errors` but no `error`.
test.each([
  ['GET /devices', 200, [{ id: 7, name: 'Phone', allow_notifications: true }], undefined],
  ['GET /devices', 200, { devices: [] }, 'the reply is wrong: Invalid type: Expected Array but received Object'],
  ['GET /devices', 200, [{ id: 7, token: '' }], '"0.token" in the reply is not known'],
  [
    'GET /accounts/17',
    200,
    { data: { attributes: { balance: false } } },
    '"data.attributes.balance" in the reply is wrong',
  ],
  ['PUT /manual_withdrawal_requests/verify', 422, { error_code: '10' }, '"error_code" in the refusal is wrong'],
  ['PUT /manual_withdrawal_requests/verify', 401, { message: 'Log in again' }, undefined],
  ['PUT /devices/7', 404, { error: 'Not Found' }, undefined],
  ['PUT /accounts/change_password', 422, { errors: { old_password: ['is incorrect'] } }, undefined],
])('a reply to %s with %i, %o has the expected fault, or none', (call, status, body, fault) => {
  const [method, path] = split(call);
  expectFault(replyFault(method, path, status, body), fault);
});

test.each([
  ['v=1&force_user_external_id=9&player_ids[]=7', undefined],
  ['v=1&player_ids=7', '"player_ids[]" in the query is missing'],
])('a request to the game back end with ?%s has the expected fault, or none', (query, fault) => {
  // `v` and `force_user_external_id` are taken out before the query is checked. 'player_ids[]=7'
  // is read as a list even with one value, but 'player_ids=7' is a different key, so the required
  // one is missing.
  const sent = { query: new URLSearchParams(query), headers };
  expectFault(requestFault('GET', '/game/moto/2027/sentiment_charts', sent), fault);
});
