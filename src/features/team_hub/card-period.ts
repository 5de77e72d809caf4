// The game period that a list of teams is about, or the whole season.
import { openPeriodId } from '../../foundation/season/scope';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { hasBegun, isUpcoming } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';

export type CardPeriod = Pick<GamePeriod, 'id' | 'parentId' | 'name' | 'state' | 'isCancelled' | 'startsAt' | 'order'>;

/** The whole season. It has the teams of the open period, which can be changed until that period starts. */
export const overallOf = (openPeriod: CardPeriod): CardPeriod => ({
  ...openPeriod,
  id: OVERALL,
  parentId: null,
  isCancelled: false,
});

/** Whether teams can be made, copied and changed. */
export const isOpen = (period: CardPeriod | undefined) => period !== undefined && isUpcoming(period);

/** Whether the period has points, live ones included. False for the whole season, which only has their sum. */
export const hasOwnPoints = (period: CardPeriod | undefined) =>
  period !== undefined && period.id !== OVERALL && hasBegun(period);

/** Whether a card shows the players' points, or else their prices. */
export const showsPoints = (period: CardPeriod) => hasOwnPoints(period) || period.isCancelled;

/** The period whose teams are shown: for the whole season, the open one. */
export const teamsPeriodId = (period: CardPeriod | undefined, season: Season | undefined) =>
  period?.id === OVERALL ? season && openPeriodId(season) : period?.id;
