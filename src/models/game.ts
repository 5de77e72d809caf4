import { inSeason } from '../database/select';
import {
  flag,
  instantOrNull,
  integer,
  integerOrNull,
  type Row,
  table,
  text,
  textOrNull,
  texts,
} from '../database/table';
import {
  type JsonObject,
  jsonToBoolean,
  jsonToInt,
  jsonToIntOrZero,
  jsonToString,
  jsonToTexts,
  objectOf,
} from './json';
import { type Reader, row, seasonOf } from './reader';

/** One game, a league or a contest, with its texts and images, the game periods that it covers, its limits and counts, the flags by which the lobby sorts it into categories, and the time of its last refresh. */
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
};

const statusOf = (item: JsonObject) => {
  if (jsonToBoolean(item.is_finished)) return 'finished';
  return jsonToBoolean(item.is_started) ? 'started' : 'upcoming';
};

export const readGame: Reader = (item, context) => {
  const isContest = item.is_contest === true;
  const periods = jsonToTexts(item.game_period_ids ?? undefined);
  const mappedTo = (type: string) =>
    item.league_mapping_type === type ? jsonToString(item.league_mapping_type_param) : null;
  const game = row(games, {
    ...seasonOf(context),
    id: String(item.id),
    type: isContest ? 'contest' : 'league',
    format: isContest ? (jsonToString(item.format) ?? 'fantasy') : 'fantasy',
    status: statusOf(item),
    name: jsonToString(item.name) ?? undefined,
    slug: jsonToString(item.slug) || null,
    slateType: isContest ? jsonToString(item.slate) : null,
    startGamePeriodId: periods?.[0] ?? jsonToString(item.start_game_period_id),
    endGamePeriodId: periods?.at(-1) ?? jsonToString(item.end_game_period_id),
    gamePeriodIds: periods ?? [],
    avatarId: jsonToString(objectOf(item.avatar_league_image_set).id),
    teamId: mappedTo('team'),
    countryId: mappedTo('country'),
    countries: jsonToString(item.country_whitelist)?.split(', ') ?? [],
    rostersLimit: jsonToInt(item.max_entries),
    rostersCount: jsonToIntOrZero(item.league_entrants_count),
    entrantsCount: jsonToIntOrZero(item.entrants_count),
    entriesLimit: jsonToInt(item.multi_entry_limit, 1),
    isFeatured: jsonToBoolean(item.is_featured),
    isPublic: jsonToBoolean(item.is_public),
    hasPrizes: jsonToBoolean(item.has_prizes),
    syncedAt: context.now,
  });
  return [game];
};
