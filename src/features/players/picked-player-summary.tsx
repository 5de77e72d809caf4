// `PickedPlayerSummary` shows a player of a team, with his position and boosters, in the header of an accordion item.
import type { ReactNode } from 'react';
import { useCompetitionLook } from '../../foundation/season/competition-look';
import type { ShownPick, ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useText } from '../../l10n';
import { boostersOn } from '../../shared/boosters';
import { playerName, playerShortName } from '../../shared/players';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { PlayerImage } from '../../ui/kit/player-image';
import { PositionBadge } from '../../ui/kit/position-badge';
import styles from './picked-player-summary.module.css';

interface PickedPlayerSummaryProps {
  pick: ShownPick;
  /**
   * Needed for the boosters, which belong to the team and not to the pick.
   */
  roster: ShownRoster;
  /** Shows the short name. */
  isShort?: boolean;
  /** Shown below the name, after the boosters. */
  children: ReactNode;
}

/**
 * Its own elements are all spans, since HTML allows no block elements inside a button, such as the
 * one that opens an accordion item.
 */
export function PickedPlayerSummary({ pick, roster, isShort, children }: PickedPlayerSummaryProps) {
  const t = useText();
  const sport = useSport();
  const { hasBikes } = useCompetitionLook();
  // Without `player` there is no picture and the name becomes the text for "unknown". Position and
  // boosters still show, because they come from the pick and from its `playerId`.
  const { player, pitchPosition } = pick;
  // Chosen here but called only if there is a player, as both functions need one.
  const nameOf = isShort ? playerShortName : playerName;
  return (
    <span className={styles.person}>
      {player && <PlayerImage player={player} hasBikes={hasBikes} width={32} />}
      <span className={styles.words}>
        <span className={styles.name}>{player ? nameOf(player) : t('unknown')}</span>
        <span className={styles.marks}>
          {pitchPosition && <PositionBadge>{sport.positionAbbreviation(pitchPosition)}</PositionBadge>}
          {boostersOn(pick.playerId, roster).map((kind) => (
            <BoosterBadge key={kind} kind={kind} sport={sport} />
          ))}
          {children}
        </span>
      </span>
    </span>
  );
}
