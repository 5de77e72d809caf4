// `Sparkline` is a small chart of how a value has moved: green above the first value, red below. It fills its parent unless `className`
// sets a size.
import { useId } from 'react';
import { classNames } from './class-names';
import { splitSeriesAtThreshold } from './series';
import styles from './sparkline.module.css';

type SparklineProps = {
  /** For screen readers, as "Up by 3% in 12 hours". */
  label: string;
  /** From the oldest to the newest. Without any, the line is flat. */
  values: readonly number[];
  className?: string;
};

export function Sparkline({ label, values, className }: SparklineProps) {
  const id = useId();
  const [start = 0] = values;
  const parts = splitSeriesAtThreshold(values.length > 1 ? values : [start, start], start);
  const highest = Math.max(start, ...values) + 1;
  const lowest = Math.min(start, ...values) - 1;
  const lastX = parts.reduce((sum, part) => sum + part.length - 1, 0);
  const y = (value: number) => (100 * (highest - value)) / (highest - lowest);

  let nextX = 0;
  const lines = parts.map((part) => {
    const x = nextX;
    nextX += part.length - 1;
    const movedValue = part.find((value) => value !== start) ?? start;
    const line = part.map((value, index) => `${x + index},${y(value)}`).join(' ');
    return { x, line, end: nextX, tone: movedValue > start ? 'up' : movedValue < start ? 'down' : 'flat' };
  });

  return (
    <svg
      viewBox={`0 0 ${lastX} 100`}
      preserveAspectRatio="none"
      className={classNames(styles.chart, className)}
      role="img"
      aria-label={label}
    >
      {(['up', 'down'] as const).map((tone) => (
        <linearGradient key={tone} id={`${id}${tone}`} x2="0" y1={tone === 'up' ? 0 : 1} y2={tone === 'up' ? 1 : 0}>
          <stop className={styles.tone} data-tone={tone} stopColor="currentcolor" stopOpacity="0.4" />
          <stop className={styles.tone} data-tone={tone} offset="1" stopColor="currentcolor" stopOpacity="0" />
        </linearGradient>
      ))}
      {lines.map(({ x, line, end, tone }) => (
        <g key={x} className={styles.tone} data-tone={tone}>
          <polygon points={`${x},${y(start)} ${line} ${end},${y(start)}`} fill={`url(#${id}${tone})`} />
          <polyline points={line} />
        </g>
      ))}
    </svg>
  );
}
