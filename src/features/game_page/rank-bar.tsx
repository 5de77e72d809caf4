// `RankPositionBar` shows where each of the user's teams stands among all that are in the game: the first at the right end.
import type { CSSProperties } from 'react';
import { useSeason } from '../../foundation/scope';
import { useFormat, useText } from '../../l10n';
import { isOnPodium, standingOf } from '../../shared/games';
import type { PageGame } from './game-actions';
import styles from './rank-bar.module.css';

export function RankPositionBar({ game }: { game: PageGame }) {
  const t = useText();
  const { entries, rostersCount, status, type } = game;
  const isUpdating = useSeason()?.isUnlocking && status === 'started';
  const { formatDecimal } = useFormat();
  const ranked = entries.filter(({ rank }) => rank > 0).sort((one, other) => one.rank - other.rank);
  if (!ranked.length || status === 'upcoming') return null;
  if (isUpdating)
    return (
      <p className={styles.updating} data-type={type}>
        {t('rankingsUpdating')}
      </p>
    );
  return (
    <div className={styles.standing}>
      <p>
        {t('rank')} <b>{ranked.map(({ rank }) => formatDecimal(rank)).join(' · ')}</b> / {formatDecimal(rostersCount)}
      </p>
      <div className={styles.bar}>
        {ranked.map(({ slot, rank }) => (
          <span
            key={slot}
            className={styles.marker}
            data-podium={isOnPodium(rank, rostersCount) || undefined}
            style={{ '--at': standingOf(rank, rostersCount) } as CSSProperties}
          />
        ))}
      </div>
    </div>
  );
}
