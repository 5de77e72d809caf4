// `StreakProgressRow` shows how far a player is in one streak, `PlayerStreaksList` in all of his streaks.
import type { SportRules } from '../../l10n';
import { isStreakComplete, type StreakProgressStep, streakTarget } from '../../shared/streaks';
import { StreakMark } from './streak-mark';
import styles from './streak-progress.module.css';
import { Tooltip } from './tooltip';

interface StreakProps {
  sport: Pick<SportRules, 'streakAbbreviation' | 'streakProgressLabel'>;
  /** Adds the streak's abbreviation, where no other text names it. */
  showLetters?: boolean;
  /** False where the row around the streak can be pressed. */
  showTooltip?: boolean;
  /** In pixels. */
  size?: number;
}

type RowProps = StreakProps & { streak: StreakProgressStep };

export function StreakProgressRow({ streak, sport, showLetters, showTooltip, size }: RowProps) {
  const { type, count } = streak;
  const target = streakTarget(streak);
  const isComplete = isStreakComplete(streak);
  const label = sport.streakProgressLabel(type.id, isComplete);
  const text = isComplete ? label : `${label}: ${Math.min(count, target)}/${target}`;
  const row = (
    <span className={styles.streak} role="img" aria-label={text}>
      {showLetters && <span className={styles.letters}>{sport.streakAbbreviation(type.id)}</span>}
      <StreakMark streak={streak} size={size} />
    </span>
  );
  return showTooltip ? <Tooltip text={text}>{row}</Tooltip> : row;
}

type ListProps = StreakProps & {
  streaks: readonly StreakProgressStep[];
  /** `incoming`: only complete ones. */
  mode?: 'progress' | 'incoming';
};

export const PlayerStreaksList = ({ streaks, mode = 'progress', showTooltip = true, ...row }: ListProps) => (
  <span className={styles.streaks}>
    {streaks
      .filter((streak) => mode === 'progress' || isStreakComplete(streak))
      .map((streak) => (
        <StreakProgressRow key={streak.type.id} streak={streak} showTooltip={showTooltip} {...row} />
      ))}
  </span>
);
