// `LabelChip` tags something with a word; `RemovableChips` lists what is chosen, such as filters: a press removes it.
import type { MouseEvent, ReactNode } from 'react';
import styles from './chip.module.css';
import { classNames } from './class-names';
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

export interface RemovableChip {
  label: string;
  /** For the chip that removes all others, too. */
  isForAll?: boolean;
  onRemove: () => void;
}

interface RemovableChipsProps {
  /** What the chips are, for screen readers. */
  label: string;
  chips: readonly RemovableChip[];
  className?: string;
}

export const RemovableChips = ({ label, chips, className }: RemovableChipsProps) =>
  chips.length > 0 && (
    <ul className={classNames(styles.removables, className)} aria-label={label}>
      {chips.map((chip) => (
        <li key={chip.label}>
          <button
            type="button"
            className={styles.removable}
            data-for-all={chip.isForAll || undefined}
            onClick={(event) => {
              if (!chip.isForAll) focusNeighbour(event);
              chip.onRemove();
            }}
          >
            <Icon name="close" size={14} />
            {chip.label}
          </button>
        </li>
      ))}
    </ul>
  );

/** Moves the focus to the chip beside the removed one, for the keyboard. */
function focusNeighbour({ currentTarget }: MouseEvent) {
  const item = currentTarget.parentElement;
  const neighbour = item?.nextElementSibling ?? item?.previousElementSibling;
  neighbour?.querySelector('button')?.focus({ preventScroll: true });
}
