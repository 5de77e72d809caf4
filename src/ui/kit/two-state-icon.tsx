// `TwoStateIcon` shows whether something is true: in the brand's colour, or grey.
import { Icon, type IconName } from './icon';
import styles from './two-state-icon.module.css';

type TwoStateIconProps = {
  active: boolean;
  /** A tick in a circle when left out. */
  on?: IconName;
  off?: IconName;
  size?: number;
  /** For a mark that stands alone; beside words that say it, leave it out. */
  label?: string;
};

export const TwoStateIcon = ({ active, on = 'selected', off = on, size = 20, label }: TwoStateIconProps) => (
  <span className={styles.mark} data-active={active || undefined}>
    <Icon name={active ? on : off} size={size} active={active && on === off} label={label} />
  </span>
);
