// `SelectField` takes one of a fixed list. It is the browser's own select: on a phone nothing beats the system's picker,
// and it costs no code.
import { useId } from 'react';
import { classNames } from './class-names';
import type { FieldProps } from './field';
import styles from './field.module.css';
import { Icon } from './icon';
import own from './select-field.module.css';

export type SelectOption<Value extends string = string> = { value: Value; label: string; enabled?: boolean };

export type SelectFieldProps<Value extends string = string> = FieldProps & {
  options: readonly SelectOption<Value>[];
  /** Empty while nothing is chosen. */
  value: Value | '';
  onChange: (value: Value) => void;
  /** Stands in the box while nothing is chosen. */
  placeholder?: string;
};

export function SelectField<Value extends string>(props: SelectFieldProps<Value>) {
  const {
    label,
    hint,
    error,
    enabled = true,
    required,
    name,
    className,
    options,
    value,
    onChange,
    placeholder,
  } = props;
  const id = useId();
  const note = error ?? hint;
  return (
    <div
      className={classNames(styles.field, className)}
      data-invalid={Boolean(error) || undefined}
      data-disabled={!enabled || undefined}
    >
      <label className={styles.label} htmlFor={id}>
        {label}
      </label>
      <div className={classNames(styles.box, own.box)}>
        <select
          id={id}
          name={name}
          className={own.select}
          value={value}
          disabled={!enabled}
          required={required}
          aria-invalid={Boolean(error)}
          aria-describedby={note ? `${id}-note` : undefined}
          onChange={({ target }) => {
            const chosen = options.find((option) => option.value === target.value);
            if (chosen) onChange(chosen.value);
          }}
        >
          {value === '' && (
            <option value="" disabled>
              {placeholder}
            </option>
          )}
          {options.map((option) => (
            <option key={option.value} value={option.value} disabled={option.enabled === false}>
              {option.label}
            </option>
          ))}
        </select>
        <Icon name="chevronDown" size={20} className={own.arrow} />
      </div>
      {note && (
        <span id={`${id}-note`} className={error ? styles.error : styles.hint}>
          {note}
        </span>
      )}
    </div>
  );
}
