// `SelectField` takes one of a fixed list. It is the browser's own select: on a phone nothing beats the system's picker,
// and it costs no code.
import { classNames } from './class-names';
import { FieldFrame, type FieldProps } from './field';
import styles from './field.module.css';
import { Icon } from './icon';
import selectStyles from './select-field.module.css';

/**
 * `value` must be unique, as it is the React key and what a choice is looked up by.
 */
type SelectOption<Value extends string = string> = { value: Value; label: string; enabled?: boolean };

type SelectFieldProps<Value extends string = string> = FieldProps & {
  options: readonly SelectOption<Value>[];
  /** Empty while nothing is chosen. */
  value: Value | '';
  /**
   * Gets the value of the matching option, not the raw string of the DOM event.
   */
  onChange: (value: Value) => void;
  /**
   * Rendered as a disabled option only while `value` is empty. After a choice it leaves the list,
   * so the user can't go back to nothing chosen.
   */
  placeholder?: string;
};

export function SelectField<Value extends string>(props: SelectFieldProps<Value>) {
  // What remains in `field` goes to `FieldFrame`, which hands back the attributes for the select.
  // They are spread first, so `value` and `onChange` set here win.
  const { options, value, onChange, placeholder, ...field } = props;
  return (
    <FieldFrame {...field}>
      {(input) => (
        <div className={classNames(styles.box, selectStyles.box)}>
          <select
            {...input}
            className={selectStyles.select}
            value={value}
            onChange={({ target }) => {
              // The DOM only knows strings; finding the option gives a `Value` without a cast, and
              // a string that matches none is dropped.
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
          <Icon name="chevronDown" size={20} className={selectStyles.arrow} />
        </div>
      )}
    </FieldFrame>
  );
}
