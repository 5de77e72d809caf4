// `ListRow` is a line of a list: what it is, what it says, and where it leads when it is pressed.
import type { ReactNode } from 'react';
import { Icon, type IconName } from './icon';
import styles from './list-row.module.css';

type ListRowProps = {
  title: ReactNode;
  subtitle?: ReactNode;
  icon?: IconName;
  /** Takes the icon's place. */
  leading?: ReactNode;
  trailing?: ReactNode;
  selected?: boolean;
  enabled?: boolean;
  onPress?: () => void;
};

export function ListRow(props: ListRowProps) {
  const { title, subtitle, icon, leading, trailing, selected, enabled = true, onPress } = props;
  const content = (
    <>
      {leading ?? (icon && <Icon name={icon} size={20} className={styles.icon} />)}
      <span className={styles.words}>
        <span className={styles.title}>{title}</span>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      {trailing && <span className={styles.trailing}>{trailing}</span>}
    </>
  );
  if (!onPress) return <div className={styles.row}>{content}</div>;
  return (
    <button
      type="button"
      className={styles.row}
      data-selected={selected || undefined}
      aria-pressed={selected}
      disabled={!enabled}
      onClick={onPress}
    >
      {content}
    </button>
  );
}
