// Leagues and contests: finding, making, changing, deleting, entering and leaving them.
import { mayPlay } from './account-answers';
import {
  forUser,
  globalIdOf,
  inSeason,
  notFound,
  notVerified,
  pageOf,
  periodReply,
  refuse,
  userOf,
  withMalformedItems,
} from './answers';
import { searchGames } from './game-search';
import { type Answer, dataUrlOf, type Routes, type SandboxRequest } from './http';
import { rankOf } from './leaderboard-routes';
import { periodById } from './scores';
import { addEntry, type Entry, hasRoom, removeEntry } from './seed/entrants';
import { type Game, type GameImage, gameImages, newGame } from './seed/games';
import type { GameUser } from './seed/users';
import type { SeasonWorld, World } from './world';

/**
 * Answers requests about games and entries from the season's data in memory. Handlers look up the
 * game first, return a refusal as an ordinary answer, and otherwise change `season.games` and
 * `season.entries`, directly or through `addEntry` and `removeEntry`. Creating and updating share
 * one path: `changesOf` turns the body into game fields, `validateGame` checks them, and only then
 * is anything written. Games leave through `gameReply`, alone or inside an entry.
 */
type Json = Record<string, unknown>;

/** A game as it is sent: a contest with its game period, a league of chosen periods without a first and a last one. */
function gameReply({ has_chosen_periods, ...game }: Game, season: SeasonWorld): Json {
  const opening = periodById(season, game.start_game_period_id);
  // This test comes before the one for chosen periods, so a contest keeps its first and last
  // period ids even if its periods were chosen.
  if (game.is_contest) return { ...game, contest_game_period: opening && periodReply(opening) };
  if (!has_chosen_periods) return game;
  const { start_game_period_id, end_game_period_id, ...rest } = game;
  return rest;
}

/**
 * Ids are compared as strings because a path gives text while a body may give a number. A slug has
 * to match exactly.
 */
const gameByUid = ({ games }: SeasonWorld, uid: unknown) =>
  games.find((game) => String(game.id) === String(uid) || game.slug === uid);

/**
 * The message is sent twice, as the general one and under its field. Refusals that concern no
 * single field use `base`.
 */
const invalid = (field: string, message: string) => refuse(422, message, { [field]: [message] });

/** The values that a request gives a game. The app sends no rules once they are settled. */
function changesOf(body: Json): Partial<Game> {
  // An absent or unknown id gives null, which clears the image when the changes are applied.
  const imageOf = (id: unknown) => (gameImages.find((image) => String(image.id) === String(id)) as GameImage) ?? null;
  const periods = (body.game_period_ids as unknown[] | undefined)?.map(Number);
  // A single period wins over a list, and a list over a range. The list isn't sorted here: [7, 9,
  // 11] gives 7 and 11 because of its order.
  const first = Number(body.game_period_id ?? periods?.[0] ?? body.start_game_period_id);
  const last = Number(body.game_period_id ?? periods?.at(-1) ?? body.end_game_period_id);
  // A range from 7 to 9 has length 3 and gives [7, 8, 9]. If an end is missing, the length is NaN,
  // `|| 0` replaces it, and the span is empty.
  const span = Array.from({ length: last - first + 1 || 0 }, (_, index) => first + index);
  // Absent keys matter here: `Object.assign` then keeps the saved value, and `validateGame` sees
  // no change. So an uploaded picture is cleared only on an explicit `true`, and the rules are
  // present only if the body has `multi_entry_limit`.
  return {
    name: String(body.name).trim(),
    max_entries: body.max_entries as number | null,
    is_public: Boolean(body.is_public),
    avatar_league_image_set: imageOf(body.avatar_league_image_set_id),
    background_league_image_set: imageOf(body.background_league_image_set_id),
    ...(body.remove_user_uploaded_avatar_image === true && { user_uploaded_avatar_image_url: null }),
    ...(body.remove_user_uploaded_background_image === true && { user_uploaded_background_image_url: null }),
    ...('multi_entry_limit' in body && {
      multi_entry_limit: Number(body.multi_entry_limit),
      is_one_on_one: Boolean(body.is_one_on_one),
      is_contest: Boolean(body.is_contest),
      start_game_period_id: first,
      end_game_period_id: last,
      game_period_ids: periods ?? span,
      has_chosen_periods: periods !== undefined,
    }),
  };
}

/**
 * Applies to contests whose first period is live and part of another one. A saved contest with a
 * higher limit, or none, is exempt while its periods stay the same.
 */
const MAX_LIVE_ENTRIES = 10;

/** These can't change once other users have entered the game, or it has started. */
const rules = ['is_contest', 'is_one_on_one', 'multi_entry_limit', 'game_period_ids'] as const satisfies (keyof Game)[];

/**
 * Compares all entries with the creator's own, so several entries of the creator alone settle
 * nothing. With two of their own, a count of 2 leaves the rules open and a count of 3 settles
 * them.
 */
function areRulesSettled({ entries }: SeasonWorld, game: Game) {
  const creatorEntries = entries.filter(
    (one) => one.league_id === game.id && one.user_external_id === game.user_external_id,
  );
  return game.is_started || game.league_entrants_count > creatorEntries.length;
}

/**
 * Returns the first refusal, or undefined if the changes may be applied. It changes nothing
 * itself. Without `savedGame`, values are compared with undefined, so those given for a new game
 * count as changed.
 */
function validateGame(changes: Partial<Game>, season: SeasonWorld, savedGame?: Game): Answer | undefined {
  // Comparing as strings makes lists comparable by content: [7, 9] becomes "7,9" on both sides,
  // though the arrays are different objects.
  const isChanged = (key: keyof Game) => key in changes && String(changes[key]) !== String(savedGame?.[key]);
  const { name, max_entries = null } = changes;
  if (!name) return invalid('name', "Name can't be blank");
  // Checked only for a changed name, as a saved game would otherwise collide with itself.
  if (isChanged('name') && season.games.some((game) => game.name === name))
    return invalid('name', 'Name has already been taken');
  // Null means no limit. Otherwise the limit is at least 2 and not below the entries already in:
  // with five of them, 4 is refused and 5 is accepted.
  if (
    isChanged('max_entries') &&
    max_entries !== null &&
    max_entries < Math.max(2, savedGame?.league_entrants_count ?? 0)
  )
    return invalid('max_entries', 'There are more entries than that');
  // The refusal names the first changed rule in the order of `rules`. A request that leaves the
  // rules out passes, so a started game can still be renamed.
  const settledRule = savedGame && areRulesSettled(season, savedGame) && rules.find(isChanged);
  if (settledRule) return invalid(settledRule, 'This is settled once others have entered, or the game has started');
  const arePeriodsChanged = isChanged('game_period_ids');
  const opening = periodById(season, changes.start_game_period_id ?? null);
  // The test for a parent also fails if no opening period was found, so `opening.state` is read
  // only on an existing one.
  const isLiveSlate = changes.is_contest && opening?.parent_game_period_id !== undefined && opening.state === 'live';
  // A saved limit of null counts as infinite here, which lets an unlimited contest be renamed
  // during play.
  const hadHigherLimit = !arePeriodsChanged && (savedGame?.max_entries ?? Infinity) > MAX_LIVE_ENTRIES;
  if (isLiveSlate && !hadHigherLimit && (max_entries ?? Infinity) > MAX_LIVE_ENTRIES)
    return invalid('max_entries', `A live contest takes up to ${MAX_LIVE_ENTRIES} entries`);
  // Only changed periods have to be open. Otherwise no game could be saved any more once its first
  // period had begun.
  if (arePeriodsChanged && opening?.state !== 'default' && !isLiveSlate)
    return invalid('game_period_ids', 'The first game period is closed');
  return undefined;
}

/**
 * A missing body or league becomes an empty object, so `changesOf` can read fields without further
 * checks.
 */
const leagueIn = ({ body }: SandboxRequest) => ((body as Json | undefined)?.league ?? {}) as Json;

/**
 * The creator's team slots stand beside `league` in the body, not in it. They are optional:
 * without them the game starts with no entry of its creator. A refusal returns before `newGame`,
 * so it leaves no trace in the season.
 */
function create(request: SandboxRequest, season: SeasonWorld, user: GameUser, world: World): Answer {
  const { slots = [] } = request.body as { slots?: number[] };
  const changes = changesOf(leagueIn(request));
  const refusal = validateGame(changes, season);
  if (refusal) return refusal;
  const game = newGame(season.games, {
    ...changes,
    slate: changes.is_contest
      ? (periodById(season, changes.start_game_period_id ?? null)?.game_period_type ?? null)
      : null,
    user_external_id: user.external_id,
    creator_name: [user.first_name, user.last_name].filter(Boolean).join(' ') || user.username,
    created_at: new Date(world.now).toISOString(),
  });
  season.games.push(game);
  for (const slot of slots) addEntry(season, game, user, slot);
  return { status: 201, body: { league: gameReply(game, season) } };
}

/**
 * The order of the checks decides which message a user sees if several apply. Nothing is written
 * until all have passed.
 */
function enter({ body }: SandboxRequest, season: SeasonWorld, user: GameUser, world: World): Answer {
  const { league_id, code, slot } = body as { league_id?: unknown; code?: unknown; slot?: number };
  const game = gameByUid(season, league_id);
  if (!game) return notFound;
  const account = world.accountService.accounts.find(({ id }) => id === user.external_id);
  if (account && !mayPlay(account, world.now)) return notVerified;
  const ownEntries = season.entries.filter(
    (one) => one.league_id === game.id && one.user_external_id === user.external_id,
  );
  // A started league still takes entries until it is finished, but a started contest doesn't.
  if (game.is_finished || (game.is_contest && game.is_started)) return invalid('base', 'This game is closed');
  // The creator needs no code for their own private game, and a public game ignores the code.
  if (!game.is_public && game.user_external_id !== user.external_id && code !== game.code)
    return invalid('base', 'Invalid Code');
  if (!hasRoom(game)) return invalid('base', 'This game is full');
  // The list is text such as "ES, NO", split at comma and space. An empty or absent one admits
  // every country.
  if (game.country_whitelist && !game.country_whitelist.split(', ').includes(user.sign_in_country_iso))
    return invalid('base', 'This game is not open to your country');
  const seasonEntries = season.entries.filter((one) => one.user_external_id === user.external_id);
  // This limit counts the user's entries in all games of the season, leagues and contests
  // together. The next one counts those in this game: with a limit of 3, the fourth is refused.
  if (seasonEntries.length >= season.season.league_join_limit) return invalid('base', 'You are in too many games');
  if (ownEntries.length >= game.multi_entry_limit) return invalid('base', 'You have no entries left in this game');
  // `!slot` refuses both a missing slot and 0. A slot can enter a game once, but may be used in
  // other games too.
  if (!slot || slot > season.season.max_user_teams || ownEntries.some((entry) => entry.slot === slot))
    return invalid('base', 'This team cannot enter');
  const entry = addEntry(season, game, user, slot);
  return { status: 201, body: { league_entrant: entryReply(entry, game, season, user, world) } };
}

function leave({ params }: SandboxRequest, season: SeasonWorld, user: GameUser): Answer {
  // Another user's entry is treated like one that doesn't exist: both leave `entry` undefined and
  // end in the answer for "not found".
  const entry = season.entries.find((one) => String(one.id) === params.id && one.user_external_id === user.external_id);
  const game = entry && gameByUid(season, entry.league_id);
  if (!game) return notFound;
  if (game.is_finished || (game.is_contest && game.is_started)) return invalid('base', 'This game is closed');
  removeEntry(season, game, entry);
  return { status: 204 };
}

/**
 * The rank is worked out only for a game that has started or is in play. Before that, -1 stands
 * for no position.
 */
const entryReply = ({ id, slot }: Entry, game: Game, season: SeasonWorld, user: GameUser, world: World) => ({
  id,
  slot,
  user_global_id: globalIdOf(user),
  is_verified_entrant: true,
  current_overall_leaderboard_position:
    game.is_started || game.is_in_play ? rankOf(season, game, { user, slot }, world) : -1,
  league: gameReply(game, season),
});

const entriesIn = (isContest: boolean) =>
  forUser((_, season, user, world) => ({
    body: {
      league_entrants: season.entries.flatMap((entry) => {
        const game = gameByUid(season, entry.league_id);
        // For a missing game this compares undefined with a boolean, which is false, so the entry
        // is left out.
        const isWanted = entry.user_external_id === user.external_id && game?.is_contest === isContest;
        return game && isWanted ? [entryReply(entry, game, season, user, world)] : [];
      }),
    },
  }));

const MAX_PICTURE_BYTES = 512 * 1024;

/** Stores pictures that the creator has uploaded. They are sent as a form, all other changes as JSON. */
async function storePictures(form: FormData, game: Game): Promise<Answer | undefined> {
  for (const use of ['avatar', 'background'] as const) {
    // For the avatar, the form's key is `league[user_uploaded_avatar_image]`, and the result is
    // stored under `user_uploaded_avatar_image_url`.
    const field = `user_uploaded_${use}_image`;
    const file = form.get(`league[${field}]`);
    // A picture that isn't in the form is skipped, so the stored one stays.
    if (!(file instanceof File)) continue;
    if (!/^image\/(png|jpeg)$/.test(file.type)) return invalid(field, 'Only .jpg and .png are allowed');
    if (file.size > MAX_PICTURE_BYTES) return invalid(field, 'The image is too large');
    game[`user_uploaded_${use}_image_url`] = await dataUrlOf(file);
  }
  return undefined;
}

/** Refuses requests that aren't from the game's creator. */
const forCreator = (answer: (request: SandboxRequest, season: SeasonWorld, game: Game) => Answer | Promise<Answer>) =>
  forUser((request, season, user) => {
    // An unknown game is answered before ownership is compared. `answer` runs only for the
    // creator, so the handlers below don't check that again.
    const game = gameByUid(season, request.params.id);
    if (!game) return notFound;
    return game.user_external_id === user.external_id ? answer(request, season, game) : refuse(403, 'Forbidden');
  });

/** A lobby's leagues or contests by section; a featured one is in two of them. */
function sectionsOf(items: readonly Json[], isContest: boolean) {
  const games = items.filter((item) => item.is_contest === isContest);
  return {
    featured: { leagues: games.filter((item) => item.is_featured) },
    most_popular: { leagues: withMalformedItems(games, { name: 'Endless '.repeat(40) }, { name: null }) },
  };
}

const root = '/game/:competition/:season';

export const gameRoutes: Routes<World> = {
  [`GET ${root}/games/lobby/upcoming`]: inSeason(({ query }, season) => {
    const listed = searchGames(season.games, query).filter((game) => !game.is_started && hasRoom(game));
    // The page is cut before the split, so leagues and contests share its places. Started and full
    // games are gone by then and take up none.
    const items = pageOf(listed, query).map((game) => gameReply(game, season));
    return { body: { leagues_lobby: sectionsOf(items, false), contests_lobby: sectionsOf(items, true) } };
  }),
  [`GET ${root}/games`]: inSeason((request, season, world) => {
    const { query } = request;
    const user = userOf(request, world);
    // Without a user, both sides of a comparison could be undefined and match, so the caller tests
    // `user` first.
    const isOwn = (game: Game) =>
      game.user_external_id === user?.external_id ||
      season.entries.some((entry) => entry.league_id === game.id && entry.user_external_id === user?.external_id);
    // A code wins over `mine`, and both bypass `searchGames`. That is why they can find private
    // games, which a search leaves out.
    const games = query.has('code')
      ? season.games.filter((game) => game.code === query.get('code'))
      : query.has('mine')
        ? season.games.filter((game) => user && isOwn(game))
        : searchGames(season.games, query);
    return { body: { leagues: pageOf(games, query).map((game) => gameReply(game, season)) } };
  }),
  [`GET ${root}/leagues/:id`]: inSeason(({ params }, season) => {
    const game = gameByUid(season, params.id);
    return game ? { body: { league: gameReply(game, season) } } : notFound;
  }),
  [`POST ${root}/leagues`]: forUser(create),
  [`PUT ${root}/leagues/:id`]: forCreator(async (request, season, game) => {
    // A form changes pictures only and returns here, so `changesOf` never sees it.
    if (request.body instanceof FormData) {
      return (await storePictures(request.body, game)) ?? { body: { league: gameReply(game, season) } };
    }
    const changes = changesOf(leagueIn(request));
    const refusal = validateGame(changes, season, game);
    // The saved object itself is changed, and only after validation, so a refused request leaves
    // it as it was.
    return refusal ?? { body: { league: gameReply(Object.assign(game, changes), season) } };
  }),
  [`DELETE ${root}/leagues/:id`]: forCreator((_, season, game) => {
    if (game.entrants_count > 1) return invalid('base', 'Others have entered this game');
    // The game's entries go with it, as they would otherwise point to a game that no longer
    // exists. Both lists are replaced, so an array taken earlier still holds the old items.
    season.games = season.games.filter((one) => one !== game);
    season.entries = season.entries.filter((entry) => entry.league_id !== game.id);
    return { status: 204 };
  }),
  [`GET ${root}/league_image_sets`]: () => ({
    body: withMalformedItems(gameImages, { name: '' }, { avatar_image: 'none' }),
  }),
  [`GET ${root}/league_entrants`]: entriesIn(false),
  [`GET ${root}/league_entrants/contest_entries`]: entriesIn(true),
  [`POST ${root}/league_entrants`]: forUser(enter),
  [`DELETE ${root}/league_entrants/:id`]: forUser(leave),
};
