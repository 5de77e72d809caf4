/*
 * Stores the highest and average score of a game period and reads them from a reply item, with one
 * row per id, season and period.
 */
import { seasonScopeOf } from '../database/scope';
import { instant, type Row, real, table, text } from '../database/table';
import { OVERALL } from '../shared/rosters';
import { jsonToDateTime, jsonToDoubleOrZero, requiredText } from './json';
import { type Reader, row } from './reader';

/** The statistics of a game period, or of the whole season. */
export const gamePeriodStats = table('game_period_stats', ['id', 'competitionUuid', 'seasonUuid', 'gamePeriodId'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  gamePeriodId: text(1, 255),
  highestScore: real(),
  averageScore: real(),
  updatedAt: instant(),
});
export type GamePeriodStat = Row<typeof gamePeriodStats>;

/**
 * The period is part of the key, so it needs a value: the item's own comes first, then the one in
 * the options, then OVERALL. An item without an update time gets the time of the read.
 */
export const readGamePeriodStat: Reader = (item, context) => [
  row(gamePeriodStats, {
    ...seasonScopeOf(context),
    id: requiredText(item, 'id'),
    gamePeriodId: String(item.game_period_id ?? context.options.gamePeriodId ?? OVERALL),
    highestScore: jsonToDoubleOrZero(item.highest_score),
    averageScore: jsonToDoubleOrZero(item.average_score),
    updatedAt: jsonToDateTime(item.updated_at) ?? context.now,
  }),
];
