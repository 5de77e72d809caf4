// `TextField` takes a line of text, or several with `rows`.
import type { ChangeEvent, HTMLInputAutoCompleteAttribute, ReactNode } from 'react';
import { FieldFrame, type FieldProps } from './field';
import styles from './field.module.css';

export type TextFieldProps = FieldProps & {
  /**
   * The field is controlled: it shows this text, so `onChange` has to store what is typed.
   */
  value: string;
  onChange: (value: string, input: HTMLInputElement | HTMLTextAreaElement) => void;
  onBlur?: () => void;
  type?: 'text' | 'email' | 'password' | 'tel' | 'url';
  inputMode?: 'text' | 'decimal' | 'numeric';
  autoComplete?: HTMLInputAutoCompleteAttribute;
  /** What a phone's keyboard does by itself: "characters" for codes. */
  autoCapitalize?: 'none' | 'characters';
  enterKeyHint?: 'next' | 'done' | 'search' | 'go' | 'send';
  placeholder?: string;
  maxLength?: number;
  /**
   * Any number but 0 makes the field a `<textarea>`, where `type` has no effect.
   */
  rows?: number;
  /** Stand inside the box, as a unit or a button. */
  leading?: ReactNode;
  trailing?: ReactNode;
};

export function TextField(props: TextFieldProps) {
  const { label, hint, error, enabled, required, name, className, ...textProps } = props;
  // What is left, such as `value`, `onBlur` and `maxLength`, is spread onto the control. A new
  // prop that isn't an attribute must be taken out here, or it ends up in the DOM.
  const { onChange, type = 'text', rows, leading, trailing, ...inputAttributes } = textProps;
  const handleChange = ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
    onChange(target.value, target);
  // The frame hands its own attributes to the function below as `input`. They are spread after the
  // caller's and win over them; `className` and `onChange` come last and win over both.
  return (
    <FieldFrame
      label={label}
      hint={hint}
      error={error}
      enabled={enabled}
      required={required}
      name={name}
      className={className}
    >
      {(input) => (
        <div className={styles.box}>
          {leading}
          {rows ? (
            <textarea {...inputAttributes} {...input} rows={rows} className={styles.input} onChange={handleChange} />
          ) : (
            <input {...inputAttributes} {...input} type={type} className={styles.input} onChange={handleChange} />
          )}
          {trailing}
        </div>
      )}
    </FieldFrame>
  );
}
