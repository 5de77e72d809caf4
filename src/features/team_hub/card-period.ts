// The game period that a list of teams is about, or the whole season.
import { openPeriodId } from '../../foundation/scope';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { hasBegun, isUpcoming } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';

export type CardPeriod = Pick<GamePeriod, 'id' | 'parentId' | 'name' | 'state' | 'isCancelled' | 'startsAt' | 'order'>;

/** The whole season. Its teams are those of the period that is open now, and can be changed as long as they can. */
export const overallOf = (open: CardPeriod): CardPeriod => ({
  ...open,
  id: OVERALL,
  parentId: null,
  isCancelled: false,
});

/** Teams can be made, copied and changed. */
export const isOpen = (period: CardPeriod | undefined) => period !== undefined && isUpcoming(period);

/** Whether it has points to show, running ones included; the whole season has those of its periods. */
export const hasOwnPoints = (period: CardPeriod | undefined) =>
  period !== undefined && period.id !== OVERALL && hasBegun(period);

/** Until then, a card tells what its players cost. */
export const showsPoints = (period: CardPeriod) => hasOwnPoints(period) || period.isCancelled;

/** Over the whole season, the teams are those of the period that is open now. */
export const teamsPeriodId = (period: CardPeriod | undefined, season: Season | undefined) =>
  period?.id === OVERALL ? season && openPeriodId(season) : period?.id;
