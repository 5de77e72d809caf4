// `FormationGrid` sets a team's slots up in centred rows, as on a starting grid.
import type { CSSProperties, ReactNode } from 'react';
import { classNames } from './class-names';
import styles from './formation-grid.module.css';

type FormationGridProps = {
  /** The slots' numbers, row by row. */
  rows: readonly (readonly number[])[];
  /** Draws a slot; all of them in one size. */
  children: (slot: number) => ReactNode;
  /** Pixels between the slots of a row. */
  gap?: number;
  header?: ReactNode;
  footer?: ReactNode;
  className?: string;
};

export const FormationGrid = ({ rows, children, gap = 6, header, footer, className }: FormationGridProps) => (
  <div className={classNames(styles.formation, className)} style={{ '--gap': `${gap}px` } as CSSProperties}>
    {header}
    {rows.map((row) => (
      <div key={row.join()} className={styles.row}>
        {row.map((slot) => (
          <div key={slot}>{children(slot)}</div>
        ))}
      </div>
    ))}
    {footer}
  </div>
);
