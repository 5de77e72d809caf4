// `RowName` is what stands in the first column of most tables: a picture, a name, and a smaller line under it. Each is cut where
// its column ends.
import type { ReactNode } from 'react';
import styles from './row-name.module.css';

type RowNameProps = { picture?: ReactNode; detail?: ReactNode; children: ReactNode };

export const RowName = ({ picture, detail, children }: RowNameProps) => (
  <span className={styles.name}>
    {picture}
    <span className={styles.words}>
      {children}
      {detail && <span className={styles.detail}>{detail}</span>}
    </span>
  </span>
);
