// Reads the cards of the report about a game period or a season.
import { seasonScopeOf } from '../database/scope';
import { OVERALL } from '../shared/rosters';
import { gamePeriodSummaries } from './game-period-summary';
import {
  isObject,
  itemsIn,
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToNonNullString,
  objectOf,
  objectsOf,
  requiredText,
} from './json';
import { readSummaryLines } from './read-summary-lines';
import { type ReadContext, type Reader, readAll, row } from './reader';
import { streakTypesOf } from './streak';

const kindsOfReports: Record<string, string> = {
  picked_team: 'lineup',
  team_of_the_week: 'lineup',
  wildcard: 'booster',
  mega_player_booster: 'booster',
  team_points: 'score',
  average_points: 'score',
};

const statsOf = (card: JsonObject) => objectsOf(card.gameweek_stats);

/**
 * Merges the two cards of a score, with the mega booster and without it. There is only one while the booster can't be played yet, and
 * the type of a card may not say which one it is.
 */
function mergeScores(cards: readonly JsonObject[]): JsonObject {
  const cardNamed = (word: string) => cards.find(({ type }) => String(type).includes(`_${word}_`));
  const withBooster = cardNamed('with') ?? cards.find((card) => card !== cardNamed('without'));
  const without = cards.find((card) => card !== withBooster);
  const scoreOf = (card: JsonObject | undefined) => {
    const { picked_team_score, average_score } = objectOf(statsOf(card ?? {})[0]?.attrs);
    return picked_team_score ?? average_score ?? null;
  };
  const attrs = { with_booster: scoreOf(withBooster), without_booster: scoreOf(without) };
  return {
    ...cards[0],
    type: jsonToNonNullString(cards[0]?.type)?.replace(/_with(out)?_mega_player_booster/, ''),
    gameweek_stats: cards.some((card) => statsOf(card).length) ? [{ attrs }] : [],
  };
}

function cardsOf(summary: JsonObject): readonly unknown[] {
  const cards = itemsIn(summary.gameweek_stat_groups);
  const scores = ['team_points', 'average_points']
    .map((type) => cards.filter(isObject).filter((card) => card.report_type === type))
    .filter((group) => group.length);
  const mergedCards = new Set<unknown>(scores.flat());
  return [...scores.map(mergeScores), ...cards.filter((card) => !mergedCards.has(card))];
}

/** A card of streaks has the kind of streak in its id, before "_streaks". */
function streakTypeOf(cardId: string, context: ReadContext) {
  const [before, after] = cardId.split('_streaks');
  if (!before || after === undefined) return undefined;
  const types = streakTypesOf(context).filter((type) => before.endsWith(type.id));
  return types.sort((a, b) => b.id.length - a.id.length)[0]; // "sprint_qualifying" ends like "qualifying"
}

const readCard: Reader = (item, context) => {
  const requestedPeriodId = String(context.options.gamePeriodId);
  const [cardId = ''] = requiredText(item, 'id').split('_gp_'); // the game period is at its end: "top_boosted_gp_12"
  const season = seasonScopeOf(context);
  const report = requiredText(item, 'report_type');
  const kind = kindsOfReports[report] ?? report;
  // In the report of a season, the best team is that of a single game period.
  const ownPeriod = kind === 'lineup' && objectOf(statsOf(item)[0]?.attrs).game_period_id;
  const card = {
    id: [cardId, season.competitionUuid, season.seasonUuid, requestedPeriodId].join('_'),
    gamePeriodId: ownPeriod ? String(ownPeriod) : requestedPeriodId,
    isOverall: requestedPeriodId === OVERALL,
    updatedAt: jsonToDateTime(context.parent.data_updated_at) ?? context.now,
    streakType: streakTypeOf(cardId, context),
  };
  const summary = row(gamePeriodSummaries, {
    ...season,
    ...card,
    kind,
    streakTypeId: card.streakType?.id ?? null,
    title: jsonToNonNullString(item.title),
    type: jsonToNonNullString(item.type),
    group: jsonToNonNullString(item.report_category),
    order: context.index + 1,
    isEmpty: jsonToBoolean(item.hide_zero_scores),
    isFilterable: jsonToNonNullString(item.type)?.endsWith('_by_position'),
    isHidden: jsonToBoolean(item.is_hidden),
  });
  return [summary, ...readSummaryLines(kind, item.gameweek_stats, card, context)];
};

/** All cards of a summary with their lines. The option "gamePeriodId" is the game period that was requested. */
export const readGamePeriodSummary: Reader = (item, context) => readAll(readCard, cardsOf(item), context, item);
