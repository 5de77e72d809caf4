// `RowName` fills the first column of most tables: a picture, a name, and a smaller line under it. Both lines are cut where the
// column ends. A name without a smaller line may take two lines.
import type { ReactNode } from 'react';
import styles from './row-name.module.css';

type RowNameProps = {
  picture?: ReactNode;
  detail?: ReactNode;
  /** Moves the name below the picture if there is little room beside it, as with large letters. */
  wraps?: boolean;
  children: ReactNode;
};

export const RowName = ({ picture, detail, wraps, children }: RowNameProps) => (
  <span className={styles.name} data-wraps={wraps || undefined}>
    {picture}
    <span dir="auto" className={styles.words} data-alone={!detail || undefined}>
      {children}
      {detail && (
        <span dir="auto" className={styles.detail}>
          {detail}
        </span>
      )}
    </span>
  </span>
);
