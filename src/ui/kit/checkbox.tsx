// `Checkbox` takes a yes or no that is sent with a form; a setting that works at once is a `Switch`.
import type { ReactNode } from 'react';
import { CheckboxButton, CheckboxField } from 'react-aria-components/Checkbox';
import { classNames } from './class-names';
import { FieldNotes, type FieldProps } from './field';
import { Icon } from './icon';
import styles from './toggles.module.css';

export type CheckboxProps = FieldProps & {
  selected: boolean;
  onChange: (selected: boolean) => void;
  /** Takes the place of the words, for a label with links or pictures. */
  children?: ReactNode;
};

export function Checkbox(props: CheckboxProps) {
  const { label, hint, error, enabled = true, required, name, className, selected, onChange, children } = props;
  return (
    <CheckboxField
      className={classNames(styles.field, className)}
      name={name}
      isSelected={selected}
      onChange={onChange}
      isDisabled={!enabled}
      isRequired={required}
      isInvalid={Boolean(error)}
      validationBehavior="aria"
    >
      <CheckboxButton className={styles.row}>
        <span className={styles.box}>
          <Icon name="check" size={16} />
        </span>
        {children ?? label}
      </CheckboxButton>
      <FieldNotes hint={hint} error={error} />
    </CheckboxField>
  );
}
