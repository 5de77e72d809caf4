// The game back end's calls about users, their settings and their favourites.
import * as v from 'valibot';
import { type Contract, exactly, mayHold, nothing } from './call';
import { newFavouriteCompetition, unnamedList } from './open-questions';
import { favouriteTeamFields, followedPlayer, settings, userFields } from './user-items';
import { flag, id, instant, recordReply, text } from './values';

/**
 * Shared by the call with a competition and the one without. `current` is the text 'true', since a
 * query holds no booleans. The user's fields may stand at the top of the reply or under `user`: {
 * id: 5 } and { user: { id: 5 } } both pass.
 */
const currentUser = {
  query: exactly({ current: v.literal('true') }),
  reply: recordReply('user', userFields),
};

/**
 * Choosing a team and changing it send the same body and get the same reply. The call that reads
 * the favourite takes over only `reply`, so that it declares no body. `team_id` has to be sent as
 * a text, such as "12".
 */
const favouriteTeam = {
  body: exactly({ favourite_team: exactly({ team_id: id }) }),
  reply: recordReply('favourite_team', favouriteTeamFields),
};

/**
 * Signing in needs the account service's token and refuses a request that still carries an
 * `x-auth-token`. An e-mail address may be null, but any capital letter from A to Z makes it fail.
 * When settings are saved, each key except `__updated_at__` needs an object whose `value` is a
 * text, so a number or flag is sent as "5" or "true"; the reply may be empty.
 * `newFavouriteCompetition` is spread before `reply`, so the `reply` written here wins over one it
 * might bring.
 */
export const userCalls: Contract = {
  // The account service has signed the user in; its token opens the game's session.
  'POST /sessions': {
    headers: v.looseObject({ 'x-external-auth-token': id, 'x-auth-token': v.optional(v.never()) }),
    body: exactly({
      user: exactly({
        email: v.nullable(v.pipe(v.string(), v.regex(/^[^A-Z]*$/, 'An e-mail address is sent in small letters'))),
        first_name: v.nullable(text),
        last_name: v.nullable(text),
        date_of_birth: v.nullable(instant),
        password: v.nullish(text),
        marketing_consent: v.optional(flag),
      }),
    }),
    reply: mayHold({ session_token: text, session_expiry: instant }),
  },
  'DELETE /sessions/current': { reply: nothing },

  // Favourite competitions come from the first, everything else from the second.
  'GET /users': currentUser,
  'GET /:competition/:season/users': currentUser,
  'PUT /:competition/:season/users/:id': {
    body: exactly({
      user: exactly({
        username: v.nullable(text),
        locale: v.nullable(text),
        sign_in_country_iso: v.nullable(text),
        z1_aroziri_email_consent: flag,
        seen_z1_aroziri_email_consent: flag,
      }),
    }),
    reply: recordReply('user', userFields),
  },

  'GET /:competition/:season/user_settings': { reply: settings },
  'PUT /:competition/:season/user_settings': {
    body: exactly({
      user: exactly({
        settings: v.objectWithRest(
          { __updated_at__: instant },
          exactly({ value: text, created_at: instant, updated_at: instant }),
        ),
      }),
    }),
    reply: v.nullish(settings),
  },

  'POST /favourite_competitions': { ...newFavouriteCompetition, reply: nothing },
  'DELETE /favourite_competitions/:competition': { reply: nothing },

  'GET /:competition/:season/favourite_teams/current': { reply: favouriteTeam.reply },
  'POST /:competition/:season/favourite_teams': favouriteTeam,
  'PUT /:competition/:season/favourite_teams/current': favouriteTeam,

  'GET /:competition/:season/starred_players': { reply: unnamedList(followedPlayer) },
  'POST /:competition/:season/starred_players': { body: exactly({ player_id: id }), reply: followedPlayer },
  'DELETE /:competition/:season/starred_players/:id': { reply: nothing },
};
