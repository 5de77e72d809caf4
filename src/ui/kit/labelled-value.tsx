// `LabelledValue` shows a value under its label, and a dash until there is one.
import type { ReactNode } from 'react';
import { classNames } from './class-names';
import styles from './labelled-value.module.css';

type LabelledValueProps = {
  label: string;
  value?: ReactNode;
  /** Stands before both: an icon or picture. */
  leading?: ReactNode;
  align?: 'start' | 'center' | 'end';
  className?: string;
};

export const LabelledValue = ({ label, value, leading, align = 'start', className }: LabelledValueProps) => (
  <div className={classNames(styles.pair, className)} data-align={align}>
    {leading}
    <dl className={styles.words}>
      <dt className={styles.label}>{label}</dt>
      <dd className={styles.value}>{value ?? '-'}</dd>
    </dl>
  </div>
);
