// `RowTarget` makes a whole row a button or a link, while a star, checkbox or tooltip in the row still works on its own. It contains
// the row's name; the row has the class `rowWithTarget`.
import { cloneElement, type ReactElement, type ReactNode } from 'react';
import styles from './row-target.module.css';

export type RowPress = {
  onPress?: () => void;
  /** A `PageLink` without content. */
  link?: ReactElement<{ className?: string; children?: ReactNode }>;
  /** For rows that can be selected. Undefined for others. */
  selected?: boolean;
  enabled?: boolean;
  /** Highlights the user's own row. */
  isOwn?: boolean;
  /** The user comes back from what this row has opened, so the row gets the focus. */
  wasOpen?: boolean;
};

export const rowWithTarget = styles.row;

/** As a ref, runs only when the row mounts: the function is always the same. */
const focus = (target: HTMLElement | null) => target?.focus();

/** A disabled row can still get the focus: it can be read, and the keyboard gets to the rows after it. */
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
