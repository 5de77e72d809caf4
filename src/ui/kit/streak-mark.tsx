// `StreakMark` shows one streak of a player: how much of it he has done, or a flame once it is complete.
import { isStreakComplete, type StreakProgressStep, streakTarget } from '../../shared/streaks';
import { Icon } from './icon';
import styles from './streak-mark.module.css';

interface StreakMarkProps {
  streak: StreakProgressStep;
  /** Side of the flame in pixels; the bars of the events are a little lower. */
  size?: number;
}

export function StreakMark({ streak, size = 14 }: StreakMarkProps) {
  const events = Array.from({ length: streakTarget(streak) }, (_, index) => index);
  return (
    <span className={styles.streak} data-kind={streak.type.id} aria-hidden="true" style={{ fontSize: size }}>
      {isStreakComplete(streak) ? (
        <Icon name="streak" size={size} className={styles.flame} />
      ) : (
        events.map((index) => (
          <span key={index} className={styles.event} data-event={index < streak.count ? 'done' : 'open'} />
        ))
      )}
    </span>
  );
}
