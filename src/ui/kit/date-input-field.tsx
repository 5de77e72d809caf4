// `DateInputField` is a field for a date. Its value is a text like "2008-03-10", or "" while the date is incomplete.
import { lazy, Suspense } from 'react';
import { classNames } from './class-names';
import type { FieldProps } from './field';
import styles from './field.module.css';

export type DateInputFieldProps = FieldProps & {
  value: string;
  onChange: (value: string) => void;
  onBlur?: () => void;
  /** The first and the last day that the calendar offers. */
  earliest?: string;
  latest?: string;
  autoComplete?: 'bday';
};

/** Loaded on demand: few forms ask for a date, and the code that reads one in every language is large. */
const View = lazy(() => import('./date-input-view'));

export const DateInputField = (props: DateInputFieldProps) => (
  <Suspense
    fallback={
      <div className={classNames(styles.field, props.className)}>
        <span className={styles.label}>{props.label}</span>
        <div className={styles.box} />
      </div>
    }
  >
    <View {...props} />
  </Suspense>
);
