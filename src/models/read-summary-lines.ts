/*
 * Turns the stats of a summary card into rows, one per line, for the table that belongs to the
 * card's kind of report. `readSummaryLines` picks the entry of `kinds` and gathers the stats into
 * one list, and `readLines` reads that list through `readAll`, adding the columns that tie a line
 * to its card and season. An item's picked players go through `readLines` again, with the line's
 * id in place of the card's, so their rows point to the line.
 */
import { seasonScopeOf } from '../database/scope';
import type { AnyTable, NewRow } from '../database/table';
import type { StreakProgressStep, StreakType } from '../shared/streaks';
import {
  gamePeriodSummaryStatBoosters,
  gamePeriodSummaryStatCountries,
  gamePeriodSummaryStatLeagues,
  gamePeriodSummaryStatLineups,
  gamePeriodSummaryStatPickedPlayers,
  gamePeriodSummaryStatPlayers,
  gamePeriodSummaryStatScores,
  gamePeriodSummaryStatTeams,
  type SummaryLineHead,
} from './game-period-summary-stat';
import {
  flatMapObjects,
  type JsonObject,
  jsonToBoolean,
  jsonToDouble,
  jsonToDoubleOrZero,
  jsonToIntOrZero,
  jsonToNonNullString,
  jsonToPictureUrl,
  jsonToScaledInt,
  jsonToString,
} from './json';
import { pitchPositions } from './pitch-position';
import {
  cachedRows,
  memoizePerParent,
  type ReadContext,
  type Reader,
  readAll,
  rowWithDefaults,
  type Write,
} from './reader';

/** The values of a card on which its lines depend. */
interface SummaryCard {
  id: string;
  gamePeriodId: string;
  isOverall: boolean;
  /**
   * Copied to the card's lines, those of picked players included.
   */
  updatedAt: Date;
  /** The kind of streak that the card is about. */
  streakType?: StreakType;
}

/** The value of the first key that the item has: each report sends the same column under another key. */
const firstOf = (item: JsonObject, ...keys: string[]) =>
  keys.map((name) => item[name]).find((value) => value !== undefined && value !== null) ?? null;

const averages = (item: JsonObject) => ({
  lineupsCount: jsonToIntOrZero(item.teams_count),
  averageScore: jsonToDoubleOrZero(item.avg_score),
});

/**
 * Translates the slug that an item has into the position's uuid. The map is kept per
 * `context.parent`, so the cached positions aren't queried again for each player.
 */
const positionsBySlug = memoizePerParent(
  (context) => new Map(cachedRows(context, pitchPositions).map(({ slug, uuid }) => [slug, uuid])),
);

/** A player's progress in the streak of the card, which comes as "3/5". */
function streaksOf(item: JsonObject, { streakType: type }: SummaryCard, context: ReadContext): StreakProgressStep[] {
  if (!type) return [];
  const pitchPositionUuid = positionsBySlug(context).get(String(item.pitch_position_slug));
  // `parseInt` stops at the slash, so "3/5" gives 3. A value that wasn't sent becomes the text
  // "undefined" and gives NaN.
  const count = Number.parseInt(String(context.decrypt(item[`${type.id}_streak_event_progress`])), 10);
  // Tests for NaN rather than for a falsy count, so that a progress of 0 is kept. An unknown
  // position gives no step.
  return pitchPositionUuid && !Number.isNaN(count) ? [{ type, count, pitchPositionUuid }] : [];
}

type Line<T extends AnyTable> = Omit<Partial<NewRow<T>>, keyof SummaryLineHead>;

/**
 * Returns its arguments unchanged. It exists for the types: `T` is inferred from the table, so
 * each `read` is checked against the columns of its own table.
 */
const kind = <T extends AnyTable>(
  table: T,
  read: (item: JsonObject, card: SummaryCard, context: ReadContext) => Line<T>,
) => ({ table, read });

const kinds = {
  booster: kind(gamePeriodSummaryStatBoosters, (item, card, { index }) => {
    // Only a missing or null number makes the line a mega one: 0 wildcards still gives a
    // "wildcard" line with a count of 0.
    const wildcards = item.num_wildcards_played ?? null;
    return {
      gamePeriodId: jsonToNonNullString(item.game_period_id) ?? card.gamePeriodId,
      type: wildcards === null ? 'mega' : 'wildcard',
      count: jsonToIntOrZero(wildcards ?? item.num_mega_player_boosters_played),
      order: index,
    };
  }),
  country: kind(gamePeriodSummaryStatCountries, (item) => ({
    countryId: jsonToNonNullString(item.country_iso),
    ...averages(item),
  })),
  league: kind(gamePeriodSummaryStatLeagues, (item) => ({
    name: jsonToNonNullString(item.league_name),
    avatar: jsonToPictureUrl(firstOf(item, 'user_uploaded_avatar_image_url', 'avatar_league_image_set')),
    ...averages(item),
  })),
  lineup: kind(gamePeriodSummaryStatLineups, (item, { isOverall }) => {
    // Part of the key: a weekly card reads `picked_team_weekly_total_budget_change`.
    const span = isOverall ? 'overall' : 'weekly';
    return {
      countryId: jsonToString(item.country_iso),
      name: jsonToNonNullString(item.picked_team_name),
      username: jsonToString(item.username),
      score: jsonToDoubleOrZero(item.picked_team_score),
      budget: jsonToScaledInt(item.picked_team_total_budget),
      budgetDifference: jsonToScaledInt(item[`picked_team_${span}_total_budget_change`]),
      budgetDifferencePercentage: jsonToDoubleOrZero(item[`picked_team_percentage_${span}_total_budget_change`]),
    };
  }),
  player: kind(gamePeriodSummaryStatPlayers, (item, card, context) => ({
    playerId: jsonToNonNullString(item.player_id),
    teamId: jsonToNonNullString(item.team_id),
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
    teamId: jsonToNonNullString(item.team_id),
    ...averages(item),
  })),
};

/**
 * The order counts, as `firstOf` takes the first key with a value, and 0 is a value. The list may
 * stand below `kinds` because the player reader looks at it only when it runs.
 */
const percentages = [
  'percentage',
  'boosted_percentage',
  'mega_boosted_percentage',
  'price_change_percentage',
  'picked_percentage',
  'transfer_in_percentage',
  'transfer_out_percentage',
];

/**
 * Kept out of `kinds`, so that no report can choose it by name.
 */
const pickedPlayer = kind(gamePeriodSummaryStatPickedPlayers, (item) => ({
  playerId: jsonToNonNullString(item.player_id),
  name: jsonToNonNullString(item.player_name),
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
  const readLine: Reader = (item, lineContext) => {
    // Begins with the position in four digits, so that sorting by the id gives the back end's order.
    const id = `${String(lineContext.index).padStart(4, '0')}-${card.id}`;
    // The id and the card's columns come after those of `read`, so a reader can't replace them.
    const line = rowWithDefaults(table, {
      ...seasonScopeOf(context),
      ...read(item, card, lineContext),
      id,
      gamePeriodSummaryId: card.id,
      updatedAt: card.updatedAt,
    });
    // The third line of card "c1" is "0002-c1", and its first player is "0000-0002-c1" with
    // "0002-c1" as `gamePeriodSummaryId`. A malformed player is dropped in the inner call, and the
    // line stays.
    return [line, ...readLines(pickedPlayer, item.picked_players_info, { ...card, id }, lineContext)];
  };
  // Hands on the same parent object at both levels, which lets `positionsBySlug` use one map for
  // the whole list.
  return readAll(readLine, items, context, context.parent);
}

/** The lines of a card; none for a kind of report that the app doesn't know. */
export function readSummaryLines(kindName: string, stats: unknown, card: SummaryCard, context: ReadContext) {
  // `Object.hasOwn` keeps inherited names such as "toString" from passing for a kind.
  const lineKind = Object.hasOwn(kinds, kindName) && kinds[kindName as keyof typeof kinds];
  const items = flatMapObjects(stats, (stat) => [stat.attrs]);
  return lineKind ? readLines(lineKind as unknown as ReturnType<typeof kind>, items, card, context) : [];
}
