// `Deadline` shows how much time is left: days and hours, and on the last day a running countdown.
import { type ReactNode, useCallback, useSyncExternalStore } from 'react';
import { useFormat } from '../../l10n';
import { remainingUntil, watchCountdown } from './countdown-clock';
import styles from './deadline.module.css';
import { Icon } from './icon';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** In milliseconds, rounded to what is shown: each of the many deadlines in a list renders again only when its text changes. */
function useRemaining(time: number) {
  const subscribe = useCallback((listener: () => void) => watchCountdown(time, listener), [time]);
  return useSyncExternalStore(subscribe, () => {
    const left = remainingUntil(time);
    return left < DAY ? left - (left % 1000) : left - (left % HOUR);
  });
}

/** Shows a countdown on the last day, and otherwise the children. */
export function DeadlineOnLastDay({ time, children }: { time: Date; children: ReactNode }) {
  const left = useRemaining(time.getTime());
  return left && left < DAY ? <Deadline time={time} /> : children;
}

export function Deadline({ time }: { time: Date }) {
  const { formatCountdown, formatDaysLeft } = useFormat();
  const left = useRemaining(time.getTime());
  if (!left) return null;
  return (
    <span className={styles.deadline} data-last-hour={left < HOUR || undefined}>
      <Icon name="upcoming" size={12} />
      {left < DAY ? formatCountdown(time, left) : formatDaysLeft(left)}
    </span>
  );
}
