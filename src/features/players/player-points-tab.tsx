// A player's points in the season, or in a game period that has begun.
import { useState } from 'react';
import { useBegunPeriods } from '../../foundation/season/begun-periods';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useLiveScores } from '../../foundation/season/use-live-scores';
import { OVERALL } from '../../shared/rosters';
import { PeriodSelector } from '../../ui/shell/period-selector';
import { PlayerPoints } from './player-points';
import styles from './player-points-tab.module.css';
import type { ShownPlayer } from './shown-player';

interface PlayerPointsTabProps {
  player: ShownPlayer;
  /** Shown first, unless there are no points of it yet. */
  gamePeriodId?: string;
  roster?: ShownRoster;
}

/**
 * The tab holds just the user's choice; which period to show is worked out anew on each render.
 * `PlayerPoints` waits for the periods, so it isn't mounted for the season first and then switched
 * to the period asked for.
 */
export function PlayerPointsTab({ player, gamePeriodId = OVERALL, roster }: PlayerPointsTabProps) {
  const periods = useBegunPeriods(gamePeriodId);
  const [chosenId, choose] = useState<string>();
  // Falls back to the season while `periods` is undefined, and also if the period asked for hasn't
  // begun.
  const initialId = periods?.some(({ id }) => id === gamePeriodId) ? gamePeriodId : OVERALL;
  // Once the user has chosen, a later change of `gamePeriodId` no longer moves the selection.
  const selectedId = chosenId ?? initialId;
  useLiveScores(selectedId === OVERALL ? { id: OVERALL } : periods?.find(({ id }) => id === selectedId));
  return (
    <>
      <PeriodSelector periods={periods} selected={selectedId} onSelect={choose} hasOverall className={styles.period} />
      {periods && <PlayerPoints player={player} gamePeriodId={selectedId} roster={roster} />}
    </>
  );
}
