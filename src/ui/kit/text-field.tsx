// `TextField` takes a line of text, or several with `rows`.
import type { HTMLInputAutoCompleteAttribute, ReactNode } from 'react';
import { Input } from 'react-aria-components/Input';
import { Label } from 'react-aria-components/Label';
import { TextArea } from 'react-aria-components/TextArea';
import { TextField as AriaTextField } from 'react-aria-components/TextField';
import { classNames } from './class-names';
import { FieldNotes, type FieldProps } from './field';
import styles from './field.module.css';

export type TextFieldProps = FieldProps & {
  value: string;
  onChange: (value: string) => void;
  onBlur?: () => void;
  type?: 'text' | 'email' | 'password' | 'tel' | 'url';
  inputMode?: 'text' | 'decimal' | 'numeric';
  autoComplete?: HTMLInputAutoCompleteAttribute;
  /** What the keyboard's action key says. */
  enterKeyHint?: 'next' | 'done' | 'search' | 'go' | 'send';
  placeholder?: string;
  maxLength?: number;
  rows?: number;
  /** Stand inside the box, as a unit or a button. */
  leading?: ReactNode;
  trailing?: ReactNode;
};

export function TextField(props: TextFieldProps) {
  const {
    label,
    hint,
    error,
    enabled = true,
    required,
    className,
    placeholder,
    rows,
    leading,
    trailing,
    ...input
  } = props;
  return (
    <AriaTextField
      {...input}
      className={classNames(styles.field, className)}
      isDisabled={!enabled}
      isRequired={required}
      isInvalid={Boolean(error)}
      validationBehavior="aria"
    >
      <Label className={styles.label}>{label}</Label>
      <div className={styles.box}>
        {leading}
        {rows ? (
          <TextArea className={styles.input} rows={rows} placeholder={placeholder} />
        ) : (
          <Input className={styles.input} placeholder={placeholder} />
        )}
        {trailing}
      </div>
      <FieldNotes hint={hint} error={error} />
    </AriaTextField>
  );
}
