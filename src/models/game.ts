// A game, which is a league or a contest: its table, its reader, and the body of a save.
import { and, eq, type SQLWrapper, sql } from 'drizzle-orm';
import { listIncludes } from '../database/conditions';
import { seasonScopeOf } from '../database/scope';
import { inSeason, type Relation } from '../database/select';
import {
  flag,
  instantOrNull,
  integer,
  integerOrNull,
  type NewRow,
  type Row,
  table,
  text,
  textOrNull,
  texts,
} from '../database/table';
import { areRulesSettled } from '../shared/games';
import { readGamePeriod } from './game-period';
import { readImage } from './image';
import {
  ifSent,
  isPresent,
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToInt,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToPictureUrl,
  jsonToString,
  objectOf,
  requiredText,
} from './json';
import {
  cachedRows,
  omitUndefined,
  type ReadContext,
  type Reader,
  readAll,
  readTexts,
  row,
  type Write,
} from './reader';

export const games = table('games', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  startGamePeriodId: textOrNull(0, 255),
  endGamePeriodId: textOrNull(0, 255),
  gamePeriodIds: texts(),
  avatarId: textOrNull(0, 255),
  coverId: textOrNull(0, 255),
  teamId: textOrNull(0, 255),
  countryId: textOrNull(0, 8),
  creatorId: textOrNull(0, 255),
  creatorName: textOrNull(0, 255),
  type: text(1, 32),
  slateType: textOrNull(0, 16),
  format: text(1, 32),
  status: text(1, 255),
  name: text(1, 255),
  slug: textOrNull(0, 255),
  code: textOrNull(0, 64),
  customAvatarUrl: textOrNull(),
  customCoverUrl: textOrNull(),
  prizeTitle: textOrNull(),
  prizeDescription: textOrNull(),
  prizeImageUrl: textOrNull(),
  externalUrl: textOrNull(),
  countries: texts(),
  rostersLimit: integerOrNull(),
  entrantsCount: integer(0),
  entriesLimit: integer(1),
  rostersCount: integer(0),
  trending: integer(0),
  order: integer(0),
  hasCustomLength: flag(),
  isInPlay: flag(),
  isOneOnOne: flag(),
  isGlobal: flag(),
  hasPrizes: flag(),
  isFeatured: flag(),
  isPublic: flag(true),
  /** No code sets it yet. The leaderboards of such a game would come from the cache only. */
  isDestroyed: flag(),
  createdAt: instantOrNull(),
  syncedAt: instantOrNull(),
});
export type Game = Row<typeof games>;

export const gameRelations = {
  avatar: inSeason('images', 'avatarId'),
  cover: inSeason('images', 'coverId'),
  team: inSeason('teams', 'teamId'),
  startGamePeriod: inSeason('gamePeriods', 'startGamePeriodId'),
  endGamePeriod: inSeason('gamePeriods', 'endGamePeriodId'),
  /** Empty, unless the creator of a league has chosen its game periods one by one. */
  chosenPeriods: {
    target: 'gamePeriods',
    on: {},
    where: (period, game) =>
      and(sql`${game.hasCustomLength}`, listIncludes(game.gamePeriodIds as SQLWrapper, sql`${period.id}`)),
    listedBy: ['order'],
  },
  /** Only the signed-in user's entries. */
  entries: { target: 'gameEntries', on: { gameId: 'id' }, listedBy: ['slot'] },
} as const satisfies Record<string, Relation>;

export type NewGame = Partial<NewRow<typeof games>>;

/** Undefined if a flag is missing that would decide it. */
function statusOf({ is_finished, is_started }: JsonObject) {
  const [isFinished, isStarted] = [jsonToBoolean(is_finished), jsonToBoolean(is_started)];
  if (isFinished) return 'finished';
  if (isStarted === false) return 'upcoming';
  return isStarted && isFinished === false ? 'started' : undefined;
}

/** A contest is for one game period. A league runs from one to another, or through some that its creator chose. */
function periodsOf(item: JsonObject, isContest: boolean, context: ReadContext): NewGame {
  const ids = readTexts(item.game_period_ids, context);
  const startGamePeriodId = ids[0] ?? jsonToString(item.start_game_period_id);
  if (isContest) {
    const gamePeriodIds = startGamePeriodId ? [startGamePeriodId] : undefined;
    return { startGamePeriodId, endGamePeriodId: startGamePeriodId, gamePeriodIds };
  }
  return {
    startGamePeriodId,
    endGamePeriodId: ids.at(-1) ?? jsonToString(item.end_game_period_id),
    gamePeriodIds: item.game_period_ids === undefined ? undefined : ids,
    hasCustomLength: ids.length ? (item.start_game_period_id ?? null) === null : undefined,
  };
}

/** Some leagues are for the supporters of a team, or for the people of a country. */
function mappingOf({ league_mapping_type: type, league_mapping_type_param: mappedId }: JsonObject): NewGame {
  if (type === undefined) return {};
  return {
    teamId: type === 'team' ? jsonToString(mappedId) : null,
    countryId: type === 'country' ? jsonToString(mappedId) : null,
    isGlobal: type === 'global',
  };
}

const countriesOf = (list: unknown) => (jsonToString(list) ?? '').split(/,\s*/).filter(Boolean);

const MAX_ID_LENGTH = 255;

/** Null for an invalid image: the rest of the game is still read. */
function imageIdOf(image: unknown) {
  const { id } = objectOf(image);
  return isPresent(id) && typeof id !== 'object' && String(id).length <= MAX_ID_LENGTH ? String(id) : null;
}

/** The values that an item has for its game. Those that it leaves out are undefined. */
function valuesOf(item: JsonObject, isContest: boolean, context: ReadContext): NewGame {
  return {
    ...periodsOf(item, isContest, context),
    ...mappingOf(item),
    format: isContest ? jsonToNonNullString(item.format) : undefined,
    slateType: isContest ? jsonToString(item.slate) : undefined,
    status: statusOf(item),
    name: jsonToNonNullString(item.name),
    slug: ifSent(item.slug, (slug) => jsonToString(slug) || null),
    code: jsonToString(item.code),
    creatorId: jsonToString(item.user_external_id),
    creatorName: jsonToString(item.creator_name),
    avatarId: ifSent(item.avatar_league_image_set, imageIdOf),
    coverId: ifSent(item.background_league_image_set, imageIdOf),
    customAvatarUrl: jsonToPictureUrl(item.user_uploaded_avatar_image_url),
    customCoverUrl: jsonToPictureUrl(item.user_uploaded_background_image_url),
    prizeTitle: jsonToString(item.prizes_title),
    prizeDescription: jsonToString(item.prizes_description),
    prizeImageUrl: jsonToPictureUrl(item.prizes_image_url),
    externalUrl: jsonToString(item.website_link),
    countries: ifSent(item.country_whitelist, countriesOf),
    rostersLimit: jsonToInt(item.max_entries),
    rostersCount: jsonToIntOrZero(item.league_entrants_count),
    entrantsCount: jsonToIntOrZero(item.entrants_count),
    entriesLimit: jsonToInt(item.multi_entry_limit, 1),
    trending: jsonToIntOrZero(item.trending_now_value),
    order: jsonToIntOrZero(item.display_order),
    isInPlay: jsonToBoolean(item.is_in_play),
    isOneOnOne: jsonToBoolean(item.is_one_on_one),
    isFeatured: jsonToBoolean(item.is_featured),
    isPublic: jsonToBoolean(item.is_public),
    hasPrizes: jsonToBoolean(item.has_prizes),
    createdAt: jsonToDateTime(item.created_at),
  };
}

/** The images of a game, and the game period of a contest. */
function readNested(item: JsonObject, context: ReadContext): Write[] {
  const images = [item.avatar_league_image_set, item.background_league_image_set];
  return [
    ...readAll(readImage, images.filter(isPresent), context, item),
    ...readAll(readGamePeriod, [item.contest_game_period].filter(isPresent), context, {}),
  ];
}

const storedGame = (id: string, context: ReadContext) => cachedRows(context, games, (game) => eq(game.id, id))[0];

const newGame = { format: 'fantasy', gamePeriodIds: [] };

export const readGame: Reader = (item, context) => {
  if (item.id === undefined) return []; // how the back end says that there is no game
  const id = requiredText(item, 'id');
  const isContest = jsonToBoolean(item.is_contest) ?? storedGame(id, context)?.type === 'contest';
  const game = {
    ...seasonScopeOf(context),
    ...valuesOf(item, isContest, context),
    id,
    type: isContest ? 'contest' : 'league',
    countries: countriesOf(item.country_whitelist), // left out by a game that is open to all countries
    syncedAt: context.now,
  };
  const [isStarted, isFinished] = [item.is_started, item.is_finished].map(jsonToBoolean);
  const likelyStatus = isStarted ? 'started' : isFinished === false ? 'upcoming' : undefined;
  return [...readNested(item, context), row(games, game, { ...newGame, status: likelyStatus })];
};

/** The saved game, with the values of the reply, which may leave out what hasn't changed. */
export function snapshotFromResponse(game: NewGame, reply: JsonObject, context: ReadContext): Write[] {
  const saved = {
    ...game,
    ...omitUndefined(valuesOf(reply, game.type === 'contest', context)),
    id: jsonToString(reply.id) ?? game.id,
    syncedAt: context.now,
  };
  return [...readNested(reply, context), row(games, saved)];
}

/** Merges the reply to a save into what was sent (the option "game"), or else into the cached game. */
export const readSavedGame: Reader = (reply, context) => {
  const sentGame = context.options.game as NewGame | undefined;
  const game = sentGame ?? storedGame(String(reply.id), context);
  return game ? snapshotFromResponse(game, reply, context) : readGame(reply, context);
};

/** Whether the back end has to delete an uploaded image: a built-in one has replaced it, or the game has no image. */
const isUploadRemoved = (
  builtInId: string | null | undefined,
  uploadedUrl: string | null | undefined,
  uploadedUrlBefore?: string | null,
) => !uploadedUrl && (!builtInId || Boolean(uploadedUrlBefore));

const imagePayload = ({ avatarId, customAvatarUrl, coverId, customCoverUrl }: NewGame, before?: NewGame) => ({
  avatar_league_image_set_id: avatarId ?? null,
  remove_user_uploaded_avatar_image: isUploadRemoved(avatarId, customAvatarUrl, before?.customAvatarUrl),
  user_uploaded_avatar_image_url: customAvatarUrl ?? null,
  background_league_image_set_id: coverId ?? null,
  remove_user_uploaded_background_image: isUploadRemoved(coverId, customCoverUrl, before?.customCoverUrl),
  user_uploaded_background_image_url: customCoverUrl ?? null,
});

function periodPayload({ type, startGamePeriodId, endGamePeriodId, gamePeriodIds, hasCustomLength }: NewGame) {
  if (type === 'contest') return { game_period_id: startGamePeriodId };
  if (hasCustomLength) return { game_period_ids: gamePeriodIds };
  return { start_game_period_id: startGamePeriodId, end_game_period_id: endGamePeriodId };
}

/** The body of a save. `before` is the game without the changes, undefined for a new one. */
export function toPayload(game: NewGame, before?: NewGame): JsonObject {
  const { name, entriesLimit = 1, rostersLimit = null, isOneOnOne = false, isPublic = true } = game;
  const alwaysSent = { name, max_entries: rostersLimit, is_public: isPublic, ...imagePayload(game, before) };
  if (areRulesSettled(game)) return alwaysSent;
  return {
    ...alwaysSent,
    multi_entry_limit: entriesLimit,
    is_multi_entry: entriesLimit > 1,
    is_one_on_one: isOneOnOne,
    is_contest: game.type === 'contest',
    ...periodPayload(game),
  };
}
