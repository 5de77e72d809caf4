// Sessions at the game back end, and each user's settings and notifications there.
import { accountByToken, bodyFields, mayPlay, newId, newToken } from './account-answers';
import { forUser, notFound, notVerified, refuse } from './answers';
import type { Answer, Routes } from './http';
import { type Account, type Subscription, seedSubscriptions } from './seed/accounts';
import { newUser } from './seed/users';
import type { World } from './world';

const SESSION_HOURS = 48;

/** Adds an account to the game's users at its first sign-in. */
function ensureUser({ users }: World, { id, first_name, last_name, country_iso }: Account) {
  // Opening a session runs this each time, so an account that is already among the users leaves
  // the list as it is. A name changed in the account later isn't copied to the game's user.
  if (users.some((user) => user.external_id === id)) return;
  // The number is the account's id without its first character, so "u12" gives 12. Missing names
  // become empty text for `newUser` only; the next line puts the account's own values back.
  const user = newUser(Number(id.slice(1)), first_name ?? '', last_name ?? '', country_iso);
  users.push({ ...user, external_id: id, first_name, last_name });
}

/**
 * The cast hides a failed search, so `id` must be that of an existing account. The routes pass the
 * `external_id` of the signed-in user, which `ensureUser` took from the account.
 */
const accountById = ({ accountService }: World, id: string) =>
  accountService.accounts.find((account) => account.id === id) as Account;

/** An account's notifications of a competition, created at the first request for them. */
function subscriptionsOf(world: World, accountId: string, competition: string) {
  const { subscriptions } = accountById(world, accountId);
  // `newId` is called only if the competition has no list yet, so reading an existing list uses up
  // no id.
  const list = subscriptions.get(competition) ?? seedSubscriptions(world.now, newId(world.accountService) * 10);
  // Storing the list makes later calls return the same array, which the POST and PUT routes change
  // in place.
  subscriptions.set(competition, list);
  return list;
}

/** Ends the session that was opened before with `accountToken`, or with the token that it has replaced, and opens a new one. */
export function openGameSession(world: World, accountToken: string, { id }: Account) {
  const { tokens, tokenEnds, gameTokens, now } = world;
  // The previous game token has to be looked up here, before the new one takes its place in
  // `gameTokens` below.
  tokens.delete(gameTokens.get(accountToken) ?? '');
  const session_token = `game-${newToken()}`;
  // Times are in milliseconds: 48 * 3,600,000 is 172,800,000, two days after the world's `now`.
  const end = now + SESSION_HOURS * 3_600_000;
  tokens.set(session_token, id);
  tokenEnds.set(session_token, end);
  gameTokens.set(accountToken, session_token);
  return { session_token, session_expiry: new Date(end).toISOString() };
}

export const sessionRoutes: Routes<World> = {
  'POST /game/sessions': ({ headers }, world): Answer => {
    const accountToken = String(headers['x-external-auth-token']);
    const account = accountByToken(accountToken, world);
    if (!account) return refuse(401, 'Unauthorized');
    // Both refusals come before `ensureUser`, so an account that is turned away adds no user and
    // opens no session.
    if (!mayPlay(account, world.now)) return notVerified;
    ensureUser(world, account);
    return { status: 201, body: openGameSession(world, accountToken, account) };
  },
  'DELETE /game/sessions/current': ({ headers }, { tokens }) =>
    tokens.delete(String(headers['x-auth-token'])) ? { status: 204 } : refuse(401, 'Unauthorized'),

  /** A user has the same settings in every season. */
  'GET /game/:competition/:season/user_settings': forUser((_, __, { external_id }, world) => ({
    body: accountById(world, external_id).settings,
  })),
  'PUT /game/:competition/:season/user_settings': forUser((request, _, { external_id }, world) => {
    const { settings } = bodyFields(request, 'user');
    // The settings are replaced as a whole, not merged, so a client has to send the ones it wants
    // to keep too.
    accountById(world, external_id).settings = settings as object;
    return { body: settings };
  }),
  'GET /game/:competition/:season/notifications/notification_subscriptions': forUser(
    ({ params }, _, { external_id }, world) => ({
      body: subscriptionsOf(world, external_id, params.competition ?? ''),
    }),
  ),
  'POST /game/:competition/:season/notifications/notification_subscriptions': forUser(
    (request, _, { external_id }, world) => {
      // `id` and `updated_at` come after the spread, so they win over any values sent under these
      // names.
      const subscription = {
        ...(bodyFields(request, 'notification_subscription') as Omit<Subscription, 'id' | 'updated_at'>),
        id: newId(world.accountService),
        updated_at: new Date(world.now).toISOString(),
      };
      subscriptionsOf(world, external_id, request.params.competition ?? '').push(subscription);
      return { status: 201, body: subscription };
    },
  ),
  'PUT /game/:competition/:season/notifications/notification_subscriptions/:id': forUser(
    (request, _, { external_id }, world) => {
      const subscriptions = subscriptionsOf(world, external_id, request.params.competition ?? '');
      // The id in the path is text, so the stored id is compared as text too.
      const subscription = subscriptions.find(({ id }) => String(id) === request.params.id);
      if (!subscription) return notFound;
      const { active, limit_per_day, subscription_data } = bodyFields(request, 'notification_subscription');
      // This changes the stored object itself. All three fields are assigned, even those absent
      // from the request, so a client sends them together.
      Object.assign(subscription, {
        active,
        limit_per_day,
        subscription_data,
        updated_at: new Date(world.now).toISOString(),
      });
      return { body: subscription };
    },
  ),
};
