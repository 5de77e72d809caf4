// `RowName` is what stands in the first column of most tables: a picture, a name, and a smaller line under it. Each is cut where
// its column ends; a name that stands alone has both lines to itself.
import type { ReactNode } from 'react';
import styles from './row-name.module.css';

type RowNameProps = {
  picture?: ReactNode;
  detail?: ReactNode;
  /** Where letters are so large that little of the name would be left, it stands below the picture. */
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
