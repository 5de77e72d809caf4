// `MyTeamsPositionBar` shows where each of the user's teams stands in a leaderboard: the last one at the left end, the first at the right.
import type { CSSProperties } from 'react';
import { useFormat, useText } from '../../l10n';
import { standingOf } from '../../shared/games';
import type { Ranking } from './leaderboard-view';
import styles from './my-teams-bar.module.css';

interface MyTeamsPositionBarProps {
  rankings: readonly Ranking[];
  /** How many stand in this leaderboard, once it is known. */
  total: number | undefined;
}

export function MyTeamsPositionBar({ rankings, total = 0 }: MyTeamsPositionBarProps) {
  const t = useText();
  const ranked = rankings.filter(({ position }) => position > 0);
  const { formatDecimal, formatPoints } = useFormat();
  return (
    <div className={styles.standing}>
      <p>
        {t('rank')} <b>{ranked.map(({ position }) => formatDecimal(position)).join(' · ') || '-'}</b> /{' '}
        {total ? formatDecimal(total) : '-'}
      </p>
      <div className={styles.bar}>
        {ranked.map(({ id, slot, position, points }) => (
          <span
            key={id}
            className={styles.dot}
            title={`${t('teamNumber', { number: slot })}: ${t('pointsWithUnit', { points: formatPoints(points) })}`}
            style={{ '--at': position === total ? 0 : standingOf(position, total) } as CSSProperties}
          />
        ))}
      </div>
    </div>
  );
}
