// `KeyValueRow` tells one fact: its name at the start, its value at the end of the line. Several of them stand in a `<dl>`.
import type { ReactNode } from 'react';
import styles from './key-value-row.module.css';

export const KeyValueRow = ({ label, children }: { label: ReactNode; children?: ReactNode }) => (
  <div className={styles.row}>
    <dt>{label}</dt>
    <dd className={styles.value}>{children ?? '-'}</dd>
  </div>
);
