// `ProgressBar` shows how much of a total is reached. It is empty while either number is missing.
import type { CSSProperties } from 'react';
import styles from './progress-bar.module.css';

type ProgressBarProps = { label: string; count?: number; total?: number };

export function ProgressBar({ label, count = 0, total = 0 }: ProgressBarProps) {
  const share = total > 0 ? Math.min(1, Math.max(0, count / total)) : 0;
  return (
    <div
      className={styles.track}
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(share * 100)}
      style={{ '--share': share } as CSSProperties}
    />
  );
}
