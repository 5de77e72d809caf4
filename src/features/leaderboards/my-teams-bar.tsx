// `MyTeamsPositionBar` shows where each of the user's teams stands in a game: the last one at the left end, the first at the right.
import type { CSSProperties } from 'react';
import { useFormat, useText } from '../../l10n';
import { isOnPodium, standingOf } from '../../shared/games';
import styles from './my-teams-bar.module.css';

interface PlacedTeam {
  slot: number;
  /** From 1; less for one that has no place yet. */
  position: number;
  points?: number;
}

interface MyTeamsPositionBarProps {
  teams: readonly PlacedTeam[];
  /** How many stand in this leaderboard, once it is known. */
  total: number | undefined;
}

export function MyTeamsPositionBar({ teams, total = 0 }: MyTeamsPositionBarProps) {
  const t = useText();
  const { formatDecimal, formatPlace, formatPoints } = useFormat();
  const placed = teams.filter(({ position }) => position > 0).sort((one, other) => one.position - other.position);
  const about = ({ position, points }: PlacedTeam) =>
    points === undefined ? formatPlace(position) : t('pointsWithUnit', { count: points, points: formatPoints(points) });
  return (
    <div className={styles.standing}>
      <p>
        {t('rank')} <b>{placed.map(({ position }) => formatDecimal(position)).join(' · ') || '-'}</b> /{' '}
        {total ? formatDecimal(total) : '-'}
      </p>
      <div className={styles.bar}>
        {placed.map((team) => (
          <span
            key={team.slot}
            className={styles.dot}
            title={`${t('teamNumber', { number: team.slot })}: ${about(team)}`}
            data-podium={isOnPodium(team.position, total) || undefined}
            style={{ '--at': team.position === total ? 0 : standingOf(team.position, total) } as CSSProperties}
          />
        ))}
      </div>
    </div>
  );
}
