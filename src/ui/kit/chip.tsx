// `LabelChip` tags something with a word; `ChoiceChip` is a word to switch on and off, as in a row of filters.
import type { ReactNode } from 'react';
import { ToggleButton } from 'react-aria-components/ToggleButton';
import styles from './chip.module.css';
import { Icon, type IconName } from './icon';

type LabelChipProps = {
  children: ReactNode;
  icon?: IconName;
  tone?: 'neutral' | 'primary' | 'positive' | 'warning' | 'negative' | 'info';
};

export const LabelChip = ({ children, icon, tone = 'neutral' }: LabelChipProps) => (
  <span className={styles.label} data-tone={tone}>
    {icon && <Icon name={icon} size={12} />}
    {children}
  </span>
);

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
