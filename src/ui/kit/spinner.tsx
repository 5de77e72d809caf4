// `Spinner` turns while something is in progress. Screen readers ignore it, so its caller adds a text.
import type { CSSProperties } from 'react';
import styles from './spinner.module.css';

export function Spinner({ size = 24 }: { size?: number }) {
  return <span className={styles.spinner} style={{ '--size': `${size}px` } as CSSProperties} aria-hidden="true" />;
}
