// `PositionBadge` is the short form of a player's position: "DR", "TE".
import type { ReactNode } from 'react';
import styles from './position-badge.module.css';

export const PositionBadge = ({ children }: { children: ReactNode }) => (
  <span className={styles.position}>{children}</span>
);
