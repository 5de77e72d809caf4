// A player's points, of the game period that the user chooses among those that have begun.
import { useState } from 'react';
import { useOfferedPeriods } from '../../foundation/offered-periods';
import { useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { isUpcoming } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import { PeriodSelector } from '../../ui/shell/period-selector';
import { PlayerPoints } from './player-points';
import styles from './player-points-tab.module.css';
import type { ShownPlayer } from './show-player-modal';

interface PlayerPointsTabProps {
  player: ShownPlayer;
  /** Shown first, unless there are no points of it yet. */
  gamePeriodId?: string;
}

export function PlayerPointsTab({ player, gamePeriodId = OVERALL }: PlayerPointsTabProps) {
  const periods = useBegunPeriods(gamePeriodId);
  const [chosen, choose] = useState<string>();
  const first = periods?.some(({ id }) => id === gamePeriodId) ? gamePeriodId : OVERALL;
  const selected = chosen ?? first;
  return (
    <>
      <PeriodSelector periods={periods} selected={selected} onSelect={choose} hasOverall className={styles.period} />
      {periods && <PlayerPoints player={player} gamePeriodId={selected} />}
    </>
  );
}

/** The long periods, and the day of one when that is what the page around is about. Undefined while they load. */
function useBegunPeriods(gamePeriodId: string) {
  const scope = useSeasonScope();
  const periods = useOfferedPeriods();
  const isDay = gamePeriodId !== OVERALL && periods?.every(({ id }) => id !== gamePeriodId);
  const parentIds = isDay ? periods?.map(({ id }) => id) : undefined;
  const days = useStore('gamePeriods', scope && parentIds && { ...scope, parentIds }, 'localDataOnly');
  if (isDay && days.status === 'loading') return undefined;
  const day = days.rows.filter(({ id }) => id === gamePeriodId).map((own) => ({ ...own, shortName: null })); // that of its weekend
  return periods && [...day, ...periods].filter((period) => !isUpcoming(period));
}
