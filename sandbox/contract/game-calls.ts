// The game back end's calls about leagues, contests and entries into them.
import * as v from 'valibot';
import { type Contract, exactly, formOf, mayHold, nothing } from './call';
import { game, gameEntryFields, gameFields, imageSet } from './game-items';
import { entryBody } from './open-questions';
import { flag, flagText, id, integer, integerText, joined, recordReply, text, variantByKey } from './values';

/**
 * None of these is optional, so both browsing and searching must send paging, a status and an
 * order. 'popularity:desc' passes, but 'popularity' without a direction doesn't.
 */
const page = {
  page: integerText,
  per_page: integerText,
  statuses: v.picklist(['upcoming', 'started', 'finished']),
  sort_by: v.pipe(v.string(), v.regex(/^(popularity|trending|name|startDate):(asc|desc)$/)),
};
/**
 * The two `show_` flags must be sent either way, while the filters below them may be left out.
 * `only_in_play` has no value for "off": 'false' is a fault, and leaving the key out is the only
 * other choice.
 */
const browsedGames = exactly({
  ...page,
  league_contest_filter: v.optional(v.picklist(['league', 'contest'])),
  show_country_leagues: flagText,
  show_team_leagues: flagText,
  only_country_leagues: v.optional(flagText),
  only_team_leagues: v.optional(flagText),
  only_in_play: v.optional(v.literal('true')),
  from_game_period_id: v.optional(id),
  to_game_period_id: v.optional(id),
  game_period_ids: v.optional(joined(id)),
  attributes: v.optional(joined(v.picklist(['featured', 'prized', 'one_on_one', 'multiplayer']))),
  slate_types: v.optional(joined(v.picklist(['single', 'daily', 'weekly']))),
  limit_entries_to: v.optional(joined(v.picklist(['1', '2', '3']))),
});
/**
 * A search text of two characters is a fault, so the sender has to wait for the third before it
 * calls.
 */
const foundGames = exactly({ ...page, search: v.pipe(v.string(), v.minLength(3)) });
/**
 * Takes no paging: `page` next to `code` is an unknown key.
 */
const gameOfCode = exactly({ code: v.pipe(v.string(), v.minLength(3), v.maxLength(20)) });
const enteredGames = exactly({ mine: v.literal('true') });

const games = mayHold({ leagues: v.array(game) });
/**
 * The names of the sections are free, so a new section in the lobby needs no change here.
 */
const sections = v.record(v.string(), games);

/**
 * A change sends this whole set, not just what differs. Null stands for no value, and a missing
 * key is a fault.
 */
const changeableAtAnyTime = {
  name: text,
  max_entries: v.nullable(integer),
  is_public: flag,
  avatar_league_image_set_id: v.nullable(id),
  remove_user_uploaded_avatar_image: flag,
  user_uploaded_avatar_image_url: v.nullable(text),
  background_league_image_set_id: v.nullable(id),
  remove_user_uploaded_background_image: flag,
  user_uploaded_background_image_url: v.nullable(text),
};
/**
 * Adds the rules about entries to the fields above. It is spread into contests and leagues alike,
 * so a key added here becomes required when either is created.
 */
const changeableUntilSettled = {
  ...changeableAtAnyTime,
  multi_entry_limit: integer,
  is_multi_entry: flag,
  is_one_on_one: flag,
};
/**
 * Still plain fields, because the two kinds of league name their periods differently and each adds
 * its own keys. The literal `is_contest` keeps a league from passing as a contest.
 */
const league = { ...changeableUntilSettled, is_contest: v.literal(false) };
/**
 * A contest has a single period, so a list of periods or a start and end are unknown keys here.
 */
const contest = exactly({ ...changeableUntilSettled, is_contest: v.literal(true), game_period_id: id });
const leagueOfPeriods = exactly({ ...league, game_period_ids: v.array(id) });
/**
 * Gives only the first and last period; `leagueOfPeriods` lists each one. Sending both forms at
 * once fits neither schema.
 */
const leagueFromTo = exactly({ ...league, start_game_period_id: id, end_game_period_id: id });

/**
 * Each key here is required by the schema beside it and unknown to the others. A league with a
 * start and an end has neither key, which makes it the fallback.
 */
const newGame = variantByKey({ game_period_id: contest, game_period_ids: leagueOfPeriods }, leagueFromTo);
/**
 * `is_contest` is in all three schemas for a new game but not among the fields changeable at any
 * time. A change that has it must therefore be complete, periods included; one without it may hold
 * only the nine common keys.
 */
const changedGame = variantByKey({ is_contest: newGame }, exactly(changeableAtAnyTime));

/**
 * The names are flat keys with brackets, since a form has no nested objects. Either image can be
 * sent alone.
 */
const uploadedImage = formOf({
  'league[user_uploaded_avatar_image]': v.optional(v.file()),
  'league[user_uploaded_background_image]': v.optional(v.file()),
});

const oneGame = recordReply('league', gameFields);

/**
 * The lobby's status is part of the path and limited to three words, so another word there is no
 * such call; the query needs its own `statuses` as well. Changing a league takes either a form
 * with images or JSON, and `v.lazy` picks the schema from what was sent, so that a fault names the
 * keys of the right one. An entry must have `code` even when it is null.
 */
export const gameCalls: Contract = {
  'GET /:competition/:season/games': {
    query: variantByKey({ search: foundGames, code: gameOfCode, mine: enteredGames }, browsedGames),
    reply: games,
  },
  'GET /:competition/:season/games/lobby/:status(upcoming|started|finished)': {
    query: browsedGames,
    reply: mayHold({ leagues_lobby: sections, contests_lobby: sections }),
  },
  'GET /:competition/:season/leagues/:id': { reply: oneGame },
  'POST /:competition/:season/leagues': {
    // The last two are the creator's teams that enter the game at once.
    body: exactly({
      league: newGame,
      picked_team_global_ids: v.optional(v.array(id)),
      slots: v.optional(v.array(integer)),
    }),
    reply: oneGame,
  },
  'PUT /:competition/:season/leagues/:id': {
    body: v.lazy((sent) => (sent instanceof FormData ? uploadedImage : exactly({ league: changedGame }))),
    reply: oneGame,
  },
  'DELETE /:competition/:season/leagues/:id': { reply: nothing },
  'GET /:competition/:season/league_image_sets': { reply: v.array(imageSet) },

  'GET /:competition/:season/league_entrants': {
    reply: mayHold({ league_entrants: v.array(mayHold(gameEntryFields)) }),
  },
  'GET /:competition/:season/league_entrants/contest_entries': {
    reply: mayHold({ league_entrants: v.array(mayHold(gameEntryFields)) }),
  },
  'POST /:competition/:season/league_entrants': {
    body: entryBody(
      exactly({
        league_id: id,
        code: v.nullable(text),
        picked_team_id: id,
        picked_team_global_id: id,
        slot: integer,
      }),
    ),
    reply: recordReply('league_entrant', gameEntryFields),
  },
  'DELETE /:competition/:season/league_entrants/:id': { reply: nothing },
};
