// The lines of a summary card: seven kinds of statistics, and the players of a lineup among them.
import { sql } from 'drizzle-orm';
import { inSeason, type Relation } from '../database/select';
import {
  type AnyTable,
  flag,
  instant,
  integer,
  listOf,
  type NewRow,
  type Row,
  real,
  realOrNull,
  table,
  text,
  textOrNull,
} from '../database/table';
import type { StreakProgressStep, StreakType } from '../shared/streaks';
import {
  insideOf,
  type JsonObject,
  jsonToBoolean,
  jsonToDouble,
  jsonToDoubleOrZero,
  jsonToIntOrZero,
  jsonToPictureUrl,
  jsonToScaledInt,
  jsonToString,
  jsonToText,
} from './json';
import { pitchPositions } from './pitch-position';
import {
  cachedRows,
  onceForReply,
  type ReadContext,
  type Reader,
  readAll,
  rowInPlace,
  seasonOf,
  type Write,
} from './reader';
import { playerBy, teamPeriodBy } from './relations';

const key: ('id' | 'competitionUuid' | 'seasonUuid')[] = ['id', 'competitionUuid', 'seasonUuid'];

/** What every line of a summary begins with. */
const head = () => ({
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodSummaryId: text(1, 255),
  updatedAt: instant(),
});

/** The lineups of one country. */
export const gamePeriodSummaryStatCountries = table('game_period_summary_stat_countries', key, {
  ...head(),
  countryId: text(2, 8),
  lineupsCount: integer(0),
  averageScore: real(),
});
export type GamePeriodSummaryStatCountry = Row<typeof gamePeriodSummaryStatCountries>;

/** How many boosters of one type were played in one game period. */
export const gamePeriodSummaryStatBoosters = table('game_period_summary_stat_boosters', key, {
  ...head(),
  gamePeriodId: text(1, 255),
  type: text(1, 64),
  order: integer(0),
  count: integer(0),
});
export type GamePeriodSummaryStatBooster = Row<typeof gamePeriodSummaryStatBoosters>;

/** The lineups of one league. */
export const gamePeriodSummaryStatLeagues = table('game_period_summary_stat_leagues', key, {
  ...head(),
  name: text(1, 255),
  avatar: textOrNull(),
  lineupsCount: integer(0),
  averageScore: real(),
});
export type GamePeriodSummaryStatLeague = Row<typeof gamePeriodSummaryStatLeagues>;

/** One lineup. */
export const gamePeriodSummaryStatLineups = table('game_period_summary_stat_lineups', key, {
  ...head(),
  countryId: textOrNull(0, 8),
  name: text(1, 255),
  username: textOrNull(0, 255),
  score: real(),
  budget: integer(0),
  budgetDifference: integer(0),
  budgetDifferencePercentage: real(),
});
export type GamePeriodSummaryStatLineup = Row<typeof gamePeriodSummaryStatLineups>;

/** One player picked into the lineup of a lineup line, with that player's score. */
export const gamePeriodSummaryStatPickedPlayers = table('game_period_summary_stat_picked_players', key, {
  ...head(),
  playerId: text(1, 255),
  name: text(1, 255),
  score: real(),
  isTurboBoosted: flag(),
  isMegaBoosted: flag(),
});
export type GamePeriodSummaryStatPickedPlayer = Row<typeof gamePeriodSummaryStatPickedPlayers>;

/** One player in a ranking of players. */
export const gamePeriodSummaryStatPlayers = table('game_period_summary_stat_players', key, {
  ...head(),
  playerId: text(1, 255),
  teamId: text(1, 255),
  streaks: listOf<StreakProgressStep>(),
  count: integer(0),
  price: integer(0),
  difference: integer(0),
  score: real(),
  percentage: real(),
});
export type GamePeriodSummaryStatPlayer = Row<typeof gamePeriodSummaryStatPlayers>;

/** The scores of a summary of kind "score", with and without the boosters' effect, as far as there are both. */
export const gamePeriodSummaryStatScores = table('game_period_summary_stat_scores', key, {
  ...head(),
  pointsWithBooster: realOrNull(),
  pointsWithoutBooster: realOrNull(),
});
export type GamePeriodSummaryStatScore = Row<typeof gamePeriodSummaryStatScores>;

/** The lineups that picked one team. */
export const gamePeriodSummaryStatTeams = table('game_period_summary_stat_teams', key, {
  ...head(),
  teamId: text(1, 255),
  lineupsCount: integer(0),
  averageScore: real(),
});
export type GamePeriodSummaryStatTeam = Row<typeof gamePeriodSummaryStatTeams>;

/** The lines of a card or of a line. When a later reply has fewer of them, those that are left over are older than it. */
export const linesIn = <Target extends string>(target: Target) =>
  ({
    target,
    on: { gamePeriodSummaryId: 'id' },
    also: (line, own) => sql`${line.updatedAt} >= ${own.updatedAt}`,
    listedBy: ['id'],
  }) satisfies Relation;

export const summaryStatRelations = {
  boosters: { gamePeriod: teamPeriodBy('gamePeriodId') },
  lineups: { pickedPlayers: linesIn('gamePeriodSummaryStatPickedPlayers') },
  pickedPlayers: { player: playerBy('playerId') },
  players: { player: playerBy('playerId'), team: inSeason('teams', 'teamId') },
  teams: { team: inSeason('teams', 'teamId') },
} satisfies Record<string, Record<string, Relation>>;

/** What the lines of a card depend on besides themselves. */
interface SummaryCard {
  id: string;
  gamePeriodId: string;
  isOverall: boolean;
  updatedAt: Date;
  /** The kind of streak that the card is about. */
  streakType?: StreakType;
}

/** The first of some keys that an item has. The same column comes under another key in each report. */
const firstOf = (item: JsonObject, ...keys: string[]) =>
  keys.map((name) => item[name]).find((value) => value !== undefined && value !== null) ?? null;

const averages = (item: JsonObject) => ({
  lineupsCount: jsonToIntOrZero(item.teams_count),
  averageScore: jsonToDoubleOrZero(item.avg_score),
});

const positionsBySlug = onceForReply(
  (context) => new Map(cachedRows(context, pitchPositions).map(({ slug, uuid }) => [slug, uuid])),
);

/** The progress comes as "3/5". */
function streaksOf(item: JsonObject, { streakType: type }: SummaryCard, context: ReadContext): StreakProgressStep[] {
  if (!type) return [];
  const pitchPositionUuid = positionsBySlug(context).get(String(item.pitch_position_slug));
  const count = Number.parseInt(String(context.plain(item[`${type.id}_streak_event_progress`])), 10);
  return pitchPositionUuid && !Number.isNaN(count) ? [{ type, count, pitchPositionUuid }] : [];
}

type Line<T extends AnyTable> = Omit<Partial<NewRow<T>>, keyof ReturnType<typeof head>>;

const kind = <T extends AnyTable>(
  table: T,
  read: (item: JsonObject, card: SummaryCard, context: ReadContext) => Line<T>,
) => ({ table, read });

/** How the lines of each kind of card are read. */
const kinds = {
  booster: kind(gamePeriodSummaryStatBoosters, (item, card, { index }) => {
    const wildcards = item.num_wildcards_played ?? null;
    return {
      gamePeriodId: jsonToText(item.game_period_id) ?? card.gamePeriodId,
      type: wildcards === null ? 'mega' : 'wildcard',
      count: jsonToIntOrZero(wildcards ?? item.num_mega_player_boosters_played),
      order: index,
    };
  }),
  country: kind(gamePeriodSummaryStatCountries, (item) => ({
    countryId: jsonToText(item.country_iso),
    ...averages(item),
  })),
  league: kind(gamePeriodSummaryStatLeagues, (item) => ({
    name: jsonToText(item.league_name),
    avatar: jsonToPictureUrl(firstOf(item, 'user_uploaded_avatar_image_url', 'avatar_league_image_set')),
    ...averages(item),
  })),
  lineup: kind(gamePeriodSummaryStatLineups, (item, { isOverall }) => {
    const span = isOverall ? 'overall' : 'weekly';
    return {
      countryId: jsonToString(item.country_iso),
      name: jsonToText(item.picked_team_name),
      username: jsonToString(item.username),
      score: jsonToDoubleOrZero(item.picked_team_score),
      budget: jsonToScaledInt(item.picked_team_total_budget),
      budgetDifference: jsonToScaledInt(item[`picked_team_${span}_total_budget_change`]),
      budgetDifferencePercentage: jsonToDoubleOrZero(item[`picked_team_percentage_${span}_total_budget_change`]),
    };
  }),
  player: kind(gamePeriodSummaryStatPlayers, (item, card, context) => ({
    playerId: jsonToText(item.player_id),
    teamId: jsonToText(item.team_id),
    streaks: streaksOf(item, card, context),
    count: jsonToIntOrZero(firstOf(item, 'boosted_count', 'mega_boosted_count')),
    price: jsonToScaledInt(item.price),
    score: jsonToDoubleOrZero(firstOf(item, 'score', 'player_score')),
    difference: jsonToScaledInt(firstOf(item, 'difference', 'price_change')),
    percentage: jsonToDoubleOrZero(firstOf(item, ...percentages)),
  })),
  score: kind(gamePeriodSummaryStatScores, (item) => ({
    pointsWithBooster: jsonToDouble(item.with_booster),
    pointsWithoutBooster: jsonToDouble(item.without_booster),
  })),
  team: kind(gamePeriodSummaryStatTeams, (item) => ({
    teamId: jsonToText(item.team_id),
    ...averages(item),
  })),
};

const percentages = [
  'percentage',
  'boosted_percentage',
  'mega_boosted_percentage',
  'price_change_percentage',
  'picked_percentage',
  'transfer_in_percentage',
  'transfer_out_percentage',
];

const pickedPlayer = kind(gamePeriodSummaryStatPickedPlayers, (item) => ({
  playerId: jsonToText(item.player_id),
  name: jsonToText(item.player_name),
  score: jsonToDoubleOrZero(item.score),
  isTurboBoosted: jsonToBoolean(item.boosted),
  isMegaBoosted: jsonToBoolean(item.mega_boosted),
}));

function readLines(
  { table, read }: ReturnType<typeof kind>,
  items: unknown,
  card: SummaryCard,
  context: ReadContext,
): Write[] {
  const readLine: Reader = (item, inside) => {
    // The place comes first and has always as many digits, so that the lines are in the back end's order.
    const id = `${String(inside.index).padStart(4, '0')}-${card.id}`;
    const line = rowInPlace(table, {
      ...seasonOf(context),
      ...read(item, card, inside),
      id,
      gamePeriodSummaryId: card.id,
      updatedAt: card.updatedAt,
    });
    return [line, ...readLines(pickedPlayer, item.picked_players_info, { ...card, id }, inside)];
  };
  return readAll(readLine, items, context, context.parent);
}

/** The lines of a card; none for a kind of report that the app doesn't know. */
export function readSummaryLines(kindName: string, stats: unknown, card: SummaryCard, context: ReadContext) {
  const known = Object.hasOwn(kinds, kindName) && kinds[kindName as keyof typeof kinds];
  const items = insideOf(stats, (stat) => [stat.attrs]);
  return known ? readLines(known as unknown as ReturnType<typeof kind>, items, card, context) : [];
}
