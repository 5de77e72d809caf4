// `Gauge` shows a value from -100 to 100 as a bar that starts in the middle: red to the left, green to the right.
import type { CSSProperties } from 'react';
import { useFormat } from '../../l10n';
import { classNames } from './class-names';
import styles from './gauge.module.css';

type GaugeProps = {
  /** In percent. Values beyond ±100 are shown at the end. */
  value: number;
  /** For screen readers, such as "7% to $0.1m price increase". */
  label: string;
  /** Writes the percentage beside the bar. */
  showValue?: boolean;
  className?: string;
};

export function Gauge({ value, label, showValue, className }: GaugeProps) {
  const { formatPercent } = useFormat();
  const share = Math.min(Math.abs(value), 100) / 100;
  return (
    <span role="img" aria-label={label} className={classNames(styles.gauge, className)}>
      <span className={styles.bar} style={{ '--share': share } as CSSProperties}>
        <span className={styles.lean} data-tone={value > 0 ? 'up' : value < 0 ? 'down' : 'none'} />
      </span>
      {showValue && <span className={styles.value}>{formatPercent(value)}</span>}
    </span>
  );
}
