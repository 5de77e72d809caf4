import { seasonScopeOf } from '../database/scope';
import { flag, integer, type Row, real, table, text } from '../database/table';
import { extendEach, jsonToBoolean, jsonToDoubleOrZero, jsonToInt, objectOf, requiredText } from './json';
import { type Reader, row } from './reader';

/** One row per team slot of a user and game period. */
export const rosterSummaries = table('roster_summaries', ['id'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  userId: text(1, 255),
  megaPlayerBoosterUsed: flag(),
  wildcardBoosterUsed: flag(),
  slot: integer(0),
  score: real(),
  deductedScore: real(),
  seasonScore: real(),
  initialSeasonScore: real(),
  seasonDeductedScore: real(),
});
export type RosterSummary = Row<typeof rosterSummaries>;

/** The summaries of all slots, each with its slot's number and with the totals that the reply holds beside them. */
export function summariesOfSlots(reply: unknown): unknown[] | undefined {
  const { slots, overall } = objectOf(objectOf(reply).picked_team_summary);
  if (slots === undefined) return undefined;
  const totals = objectOf(objectOf(overall).slot_total_scores);
  return Object.entries(objectOf(slots)).flatMap(([key, summaries]) => {
    const total = objectOf(totals[key]);
    return extendEach(summaries, {
      slot: key.replace('slot_', ''),
      season_score: total.score,
      season_deducted_score: total.substitution_points_deduction,
    });
  });
}

/** Reads an item of `summariesOfSlots`. */
export const readRosterSummary: Reader = (item, context) => {
  const { competitionUuid, seasonUuid, userId } = context;
  if (userId === null) return [];
  const slot = jsonToInt(item.slot, 1);
  const gamePeriodId = requiredText(item, 'game_period_id');
  const seasonScore = jsonToDoubleOrZero(item.season_score);
  return [
    row(rosterSummaries, {
      ...seasonScopeOf(context),
      id: [slot, userId, competitionUuid, seasonUuid, gamePeriodId].join(':'),
      gamePeriodId,
      userId,
      slot,
      megaPlayerBoosterUsed: jsonToBoolean(item.mega_player_booster_used),
      wildcardBoosterUsed: jsonToBoolean(item.wildcard_booster_used),
      score: jsonToDoubleOrZero(item.score),
      deductedScore: jsonToDoubleOrZero(item.substitution_points_deduction),
      seasonScore,
      initialSeasonScore: seasonScore,
      seasonDeductedScore: jsonToDoubleOrZero(item.season_deducted_score),
    }),
  ];
};

/** Adds live points to the season's total that the back end sent: the stored sum already includes earlier live points. */
export const withLivePoints = (
  summary: Pick<RosterSummary, 'gamePeriodId' | 'score' | 'initialSeasonScore'>,
  live: { gamePeriodId: string; score: number },
) => ({
  seasonScore: summary.initialSeasonScore + live.score,
  score: summary.gamePeriodId === live.gamePeriodId ? live.score : summary.score,
});
