// `Deadline` says how long one can still enter: days and hours, and in the last day a clock that runs.
import { useCallback, useSyncExternalStore } from 'react';
import { useFormat, useLanguage } from '../../l10n';
import { remainingUntil, watchCountdown } from '../../ui/kit/countdown-clock';
import { Icon } from '../../ui/kit/icon';
import styles from './deadline.module.css';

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

const unitFormats = new Map<string, Intl.NumberFormat>();

/** "3d", "3 T". */
function formatUnit(language: string, unit: 'day' | 'hour', value: number) {
  const key = `${language} ${unit}`;
  const format =
    unitFormats.get(key) ?? new Intl.NumberFormat(language, { style: 'unit', unit, unitDisplay: 'narrow' });
  unitFormats.set(key, format);
  return format.format(value);
}

export function Deadline({ time }: { time: Date }) {
  const { language } = useLanguage();
  const { formatCountdown } = useFormat();
  const left = useRemaining(time.getTime());
  if (!left) return null;
  const days = Math.floor(left / DAY);
  const text = days
    ? `${formatUnit(language, 'day', days)} ${formatUnit(language, 'hour', Math.floor((left % DAY) / HOUR))}`
    : formatCountdown(time, left);
  return (
    <span className={styles.deadline} data-last-day={!days || undefined}>
      <Icon name="upcoming" size={12} />
      {text}
    </span>
  );
}
