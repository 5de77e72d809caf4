// `Panel` is a card for one subject of a page.
import type { ReactNode } from 'react';
import { classNames } from './class-names';
import styles from './panel.module.css';

type PanelProps = {
  title?: ReactNode;
  /** At the end of the title's line. */
  action?: ReactNode;
  /** True by default. False if the content has its own padding, as a list does. */
  padded?: boolean;
  className?: string;
  children: ReactNode;
};

export function Panel({ title, action, padded = true, className, children }: PanelProps) {
  return (
    <section className={classNames(styles.panel, className)}>
      {title && (
        <header className={styles.header}>
          <h2 className={styles.title}>{title}</h2>
          {action}
        </header>
      )}
      <div className={padded ? styles.padded : undefined}>{children}</div>
    </section>
  );
}
