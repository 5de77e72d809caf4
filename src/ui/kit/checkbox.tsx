// `Checkbox` takes a yes or no, as in a form or filter; a setting that works at once is a `Switch`.
import type { ReactNode } from 'react';
import { FieldFrame, type FieldProps } from './field';
import { Icon } from './icon';
import styles from './toggles.module.css';

type CheckboxProps = FieldProps & {
  selected: boolean;
  onChange: (selected: boolean) => void;
  /** Shown instead of `label`, such as a text with a picture. */
  children?: ReactNode;
  /** Shows only the box, for a row that has the text. */
  bare?: boolean;
};

export function Checkbox({ label, selected, onChange, children, bare, ...field }: CheckboxProps) {
  return (
    <FieldFrame {...field}>
      {(input) => (
        <label
          className={styles.row}
          data-selected={selected || undefined}
          data-disabled={input.disabled || undefined}
          data-invalid={input['aria-invalid']}
          data-bare={bare}
        >
          <input
            {...input}
            type="checkbox"
            aria-label={bare ? label : undefined}
            className={styles.input}
            checked={selected}
            onChange={({ target }) => onChange(target.checked)}
          />
          <span className={styles.box}>
            <Icon name="check" size={16} />
          </span>
          {!bare && (children ?? label)}
        </label>
      )}
    </FieldFrame>
  );
}
