// `Checkbox` takes a yes or no that is sent with a form; a setting that works at once is a `Switch`.
import type { ReactNode } from 'react';
import { FieldFrame, type FieldProps } from './field';
import { Icon } from './icon';
import styles from './toggles.module.css';

export type CheckboxProps = FieldProps & {
  selected: boolean;
  onChange: (selected: boolean) => void;
  /** Takes the place of the words, for a label with links or pictures. */
  children?: ReactNode;
};

export function Checkbox({ label, selected, onChange, children, ...field }: CheckboxProps) {
  return (
    <FieldFrame {...field}>
      {(input) => (
        <label
          className={styles.row}
          data-selected={selected || undefined}
          data-disabled={input.disabled || undefined}
          data-invalid={input['aria-invalid']}
        >
          <input
            {...input}
            type="checkbox"
            className={styles.input}
            checked={selected}
            onChange={({ target }) => onChange(target.checked)}
          />
          <span className={styles.box}>
            <Icon name="check" size={16} />
          </span>
          {children ?? label}
        </label>
      )}
    </FieldFrame>
  );
}
