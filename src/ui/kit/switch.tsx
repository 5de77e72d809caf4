// `Switch` turns a setting on or off at once. It goes back with a message when `onChange` promises and fails.
import { SwitchButton, SwitchField } from 'react-aria-components/Switch';
import { classNames } from './class-names';
import type { FieldProps } from './field';
import { FieldNotes } from './field-notes';
import { Icon, type IconName } from './icon';
import styles from './toggles.module.css';
import { useSavedChoice } from './use-saved-choice';

export type SwitchProps = Omit<FieldProps, 'required'> & {
  icon?: IconName;
  selected: boolean;
  onChange: (selected: boolean) => unknown;
};

export function Switch({ label, hint, error, enabled = true, name, className, icon, selected, onChange }: SwitchProps) {
  const [isOn, choose] = useSavedChoice(selected, onChange);
  return (
    <SwitchField
      className={classNames(styles.field, className)}
      name={name}
      isSelected={isOn}
      onChange={choose}
      isDisabled={!enabled}
      isInvalid={Boolean(error)}
      validationBehavior="aria"
    >
      <SwitchButton className={classNames(styles.row, styles.switch)}>
        {icon && <Icon name={icon} size={20} />}
        <span className={styles.words}>{label}</span>
        <span className={styles.track} />
      </SwitchButton>
      <FieldNotes hint={hint} error={error} />
    </SwitchField>
  );
}
