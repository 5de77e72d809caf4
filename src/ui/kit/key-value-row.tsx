// `KeyValueRow` has a label at the start of the line and a value at its end. The caller puts the rows into a `<dl>`.
import type { ReactNode } from 'react';
import styles from './key-value-row.module.css';

export const KeyValueRow = ({ label, children }: { label: ReactNode; children?: ReactNode }) => (
  <div className={styles.row}>
    <dt>{label}</dt>
    <dd className={styles.value}>{children ?? '-'}</dd>
  </div>
);
