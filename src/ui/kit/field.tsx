// The parts that fields of every kind share. Inside a control of React Aria, `FieldNotes` ties hint and error to the input.
import { FieldError } from 'react-aria-components/FieldError';
import { Text } from 'react-aria-components/Text';
import styles from './field.module.css';

/** What every field takes. */
export type FieldProps = {
  label: string;
  /** Stands under the field and helps to fill it in. */
  hint?: string;
  /** What is wrong with the value; takes the place of the hint. */
  error?: string;
  enabled?: boolean;
  required?: boolean;
  name?: string;
  className?: string;
};

export function FieldNotes({ hint, error }: Pick<FieldProps, 'hint' | 'error'>) {
  return (
    <>
      {hint && !error && (
        <Text slot="description" className={styles.hint}>
          {hint}
        </Text>
      )}
      <FieldError className={styles.error}>{error}</FieldError>
    </>
  );
}
