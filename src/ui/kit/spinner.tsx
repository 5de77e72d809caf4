// `Spinner` turns while something is under way. Whoever shows it says in words what that is.
import type { CSSProperties } from 'react';
import styles from './spinner.module.css';

export function Spinner({ size = 24 }: { size?: number }) {
  return <span className={styles.spinner} style={{ '--size': `${size}px` } as CSSProperties} aria-hidden="true" />;
}
