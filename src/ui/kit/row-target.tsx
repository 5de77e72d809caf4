// `RowTarget` lets a whole row answer to a press, or lead somewhere, while the star, checkbox or tooltip that stands in the row
// answers for itself. It holds the row's name; the row wears the class `rowWithTarget`.
import { cloneElement, type ReactElement, type ReactNode } from 'react';
import styles from './row-target.module.css';

export type RowPress = {
  onPress?: () => void;
  /** Where the row leads: a `PageLink` without content. */
  link?: ReactElement<{ className?: string; children?: ReactNode }>;
  /** For a row that stays down. */
  selected?: boolean;
  enabled?: boolean;
  /** Stands out among others, as the user's own. */
  isOwn?: boolean;
  /** The user comes back from where the row has led, and goes on from here. */
  wasOpen?: boolean;
};

export const rowWithTarget = styles.row;

/** Runs once, when the row is there. */
const focus = (target: HTMLElement | null) => target?.focus();

/** One that is disabled keeps its place among the others for the keyboard: the rows after it can be reached, and it can be read. */
export function RowTarget({
  onPress,
  link,
  selected,
  enabled = true,
  wasOpen,
  children,
}: RowPress & { children: ReactNode }) {
  if (link && enabled) return cloneElement(link, { className: styles.target }, children);
  if (!onPress) return children;
  return (
    <button
      ref={wasOpen ? focus : undefined}
      type="button"
      className={styles.target}
      aria-pressed={selected}
      aria-disabled={!enabled || undefined}
      onClick={enabled ? onPress : undefined}
    >
      {children}
    </button>
  );
}
