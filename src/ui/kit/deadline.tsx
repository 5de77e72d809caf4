// `Deadline` says how long one can still enter: days and hours, and in the last day a clock that runs.
import { type ReactNode, useCallback, useSyncExternalStore } from 'react';
import { useFormat } from '../../l10n';
import { remainingUntil, watchCountdown } from './countdown-clock';
import styles from './deadline.module.css';
import { Icon } from './icon';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** A list has many of them: each is drawn again only when what it shows has changed. */
function useRemaining(time: number) {
  const subscribe = useCallback((listener: () => void) => watchCountdown(time, listener), [time]);
  return useSyncExternalStore(subscribe, () => {
    const left = remainingUntil(time);
    return left < DAY ? left - (left % 1000) : left - (left % HOUR);
  });
}

/** Shows the clock in the last day, and until then what is given. */
export function LastDay({ time, children }: { time: Date; children: ReactNode }) {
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
