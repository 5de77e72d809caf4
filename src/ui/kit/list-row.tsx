// `ListRow` is a line of a list: what it is, what it says, and where it leads when it is pressed. A star, a checkbox or a tooltip
// may stand before or after the words, and answers for itself.
import type { ReactNode } from 'react';
import { classNames } from './class-names';
import { Icon, type IconName } from './icon';
import styles from './list-row.module.css';
import { type RowPress, RowTarget, rowWithTarget } from './row-target';

type ListRowProps = RowPress & {
  /** Names the row, also as a button or link. */
  title: ReactNode;
  subtitle?: ReactNode;
  icon?: IconName;
  /** Takes the icon's place. */
  leading?: ReactNode;
  trailing?: ReactNode;
};

export function ListRow({ title, subtitle, icon, leading, trailing, ...press }: ListRowProps) {
  const { selected, enabled = true, onPress, link } = press;
  return (
    <div
      className={classNames(styles.row, rowWithTarget)}
      data-pressable={onPress || link ? true : undefined}
      data-selected={selected || undefined}
      data-disabled={!enabled || undefined}
    >
      {leading ?? (icon && <Icon name={icon} size={20} className={styles.icon} />)}
      <span className={styles.words}>
        <span dir="auto" className={styles.title}>
          <RowTarget {...press}>{title}</RowTarget>
        </span>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      {trailing && <span className={styles.trailing}>{trailing}</span>}
    </div>
  );
}
