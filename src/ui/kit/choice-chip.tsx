// `ChoiceChip` is a chip to switch on and off, as in a row of filters. It isn't in `chip.tsx`, which the first page loads:
// `ToggleButton` is too large for that.
import { ToggleButton } from 'react-aria-components/ToggleButton';
import styles from './chip.module.css';
import { Icon, type IconName } from './icon';

type ChoiceChipProps = {
  label: string;
  icon?: IconName;
  selected: boolean;
  onChange: (selected: boolean) => void;
  enabled?: boolean;
};

export const ChoiceChip = ({ label, icon, selected, onChange, enabled = true }: ChoiceChipProps) => (
  <ToggleButton className={styles.choice} isSelected={selected} onChange={onChange} isDisabled={!enabled}>
    {icon && <Icon name={icon} size={16} />}
    {label}
  </ToggleButton>
);
