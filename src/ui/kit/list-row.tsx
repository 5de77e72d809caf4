// `ListRow` is a row of a list. All of it can be pressed, for `onPress` or `link`, but a star, checkbox or tooltip in `leading` or
// `trailing` handles its own presses.
import type { ReactNode } from 'react';
import { classNames } from './class-names';
import { Icon, type IconName } from './icon';
import styles from './list-row.module.css';
import { type RowPress, RowTarget, rowWithTarget } from './row-target';

type ListRowProps = RowPress & {
  /** Also the name of the row's button or link. */
  title: ReactNode;
  subtitle?: ReactNode;
  icon?: IconName;
  /** Shown instead of the icon. */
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
