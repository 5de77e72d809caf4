// `RadioGroup` chooses one of a few options that are all in sight.
import { Label } from 'react-aria-components/Label';
import { RadioGroup as AriaRadioGroup, Radio } from 'react-aria-components/RadioGroup';
import { classNames } from './class-names';
import type { FieldProps } from './field';
import fieldStyles from './field.module.css';
import { FieldNotes } from './field-notes';
import { RadioMark } from './radio-mark';
import styles from './toggles.module.css';

/**
 * `Value` runs from the options through `value` to `onChange`, so a caller with a union of
 * literals gets that union back.
 */
export type RadioOption<Value extends string = string> = {
  /**
   * Also the React key of its row, so it must be unique within the group.
   */
  value: Value;
  label: string;
  detail?: string;
  /**
   * Only an explicit false disables the option; left out, it can be chosen unless the whole group
   * is disabled.
   */
  enabled?: boolean;
};

type RadioGroupProps<Value extends string = string> = FieldProps & {
  options: readonly RadioOption<Value>[];
  /**
   * Undefined while nothing is chosen. It is handed on as null, because React Aria takes undefined
   * to mean that the group keeps its own state.
   */
  value: Value | undefined;
  /**
   * React Aria reports a plain string. The cast back to `Value` holds because each radio gets its
   * value from `options`.
   */
  onChange: (value: Value) => void;
};

export function RadioGroup<Value extends string>(props: RadioGroupProps<Value>) {
  // A non-empty `error` both marks the group invalid and goes to the notes below the options.
  const { label, hint, error, enabled = true, required, name, className, options, value, onChange } = props;
  return (
    <AriaRadioGroup
      className={classNames(fieldStyles.field, className)}
      name={name}
      value={value ?? null}
      onChange={(chosen) => onChange(chosen as Value)}
      isDisabled={!enabled}
      isRequired={required}
      isInvalid={Boolean(error)}
      validationBehavior="aria"
    >
      <Label className={fieldStyles.label}>{label}</Label>
      {options.map((option) => (
        <Radio key={option.value} value={option.value} isDisabled={option.enabled === false} className={styles.row}>
          {({ isSelected, isDisabled, isInvalid }) => (
            <>
              <RadioMark selected={isSelected} enabled={!isDisabled} invalid={isInvalid} />
              <span className={styles.words}>
                {option.label}
                {option.detail && <span className={styles.detail}>{option.detail}</span>}
              </span>
            </>
          )}
        </Radio>
      ))}
      <FieldNotes hint={hint} error={error} />
    </AriaRadioGroup>
  );
}
