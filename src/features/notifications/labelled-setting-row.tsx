// `LabelledSettingRow` is a setting with its name and what it does: beside its control where there is room, else above it.
import type { ReactNode } from 'react';
import styles from './labelled-setting-row.module.css';

interface LabelledSettingRowProps {
  title: string;
  description?: string;
  /** When not given, the window's width decides. */
  direction?: 'horizontal' | 'vertical';
  control: ReactNode;
}

export const LabelledSettingRow = ({ title, description, direction, control }: LabelledSettingRowProps) => (
  <div className={styles.row} data-direction={direction}>
    <div className={styles.words}>
      <h4 className={styles.title}>{title}</h4>
      {description && <p className={styles.description}>{description}</p>}
    </div>
    {control}
  </div>
);
