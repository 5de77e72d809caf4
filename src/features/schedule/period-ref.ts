import type { GamePeriod } from '../../models/game-period';

/** Enough to load a game period: a day is listed under its weekend, the parent. */
export type PeriodRef = Pick<GamePeriod, 'id' | 'parentId'>;
