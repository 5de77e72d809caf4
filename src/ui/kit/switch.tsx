// `Switch` turns a setting on or off. It changes at once, and back again with a message if `onChange` rejects.
import { SwitchButton, SwitchField } from 'react-aria-components/Switch';
import { classNames } from './class-names';
import type { FieldProps } from './field';
import { FieldNotes } from './field-notes';
import { Icon, type IconName } from './icon';
import styles from './toggles.module.css';
import { useOptimisticChoice } from './use-optimistic-choice';

type SwitchProps = Omit<FieldProps, 'required'> & {
  icon?: IconName;
  /** Stands under the label, and is part of what a thumb can hit. */
  detail?: string;
  selected: boolean;
  onChange: (selected: boolean) => unknown;
};

export function Switch(props: SwitchProps) {
  const { label, detail, hint, error, enabled = true, name, className, icon, selected, onChange } = props;
  const [isOn, choose] = useOptimisticChoice(selected, onChange);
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
      <SwitchButton className={styles.row}>
        {icon && <Icon name={icon} size={20} />}
        <span className={styles.words}>
          {label}
          {detail && <span className={styles.detail}>{detail}</span>}
        </span>
        <span className={styles.track} />
      </SwitchButton>
      <FieldNotes hint={hint} error={error} />
    </SwitchField>
  );
}
