import type { GamePeriod } from '../../models/game-period';

/** What an overview is opened with. A day is found by its weekend. */
export type PeriodRef = Pick<GamePeriod, 'id' | 'parentId'>;
