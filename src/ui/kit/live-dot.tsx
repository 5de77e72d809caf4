// `LiveDot` pulses beside something that is running now. The words next to it say so too.
import type { CSSProperties } from 'react';
import styles from './live-dot.module.css';

export const LiveDot = ({ size = 8 }: { size?: number }) => (
  <span className={styles.dot} style={{ '--size': `${size}px` } as CSSProperties} aria-hidden="true" />
);
