// The game period that a list of teams is about, or the whole season.
import type { GamePeriod } from '../../models/game-period';
import { isInProgress, isUpcoming } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';

export type CardPeriod = Pick<GamePeriod, 'id' | 'parentId' | 'state' | 'isCancelled' | 'startsAt' | 'order'>;

export const overallPeriod: CardPeriod = {
  id: OVERALL,
  parentId: null,
  state: 'results',
  isCancelled: false,
  startsAt: null,
  order: 0,
};

/** Teams can be made, copied and changed: those of the whole season are the ones that are picked now. */
export const isOpen = (period: CardPeriod | undefined) =>
  period !== undefined && (period.id === OVERALL || isUpcoming(period));

/** Whether there are points to show, running ones included. */
export const hasBegun = (period: CardPeriod | undefined) =>
  period !== undefined && period.id !== OVERALL && (isInProgress(period) || period.state === 'results');
