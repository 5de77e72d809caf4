// `Legend` explains the signs and words of a screen: `showAppModal(() => <Legend sections={…} />)`.
import type { ReactNode } from 'react';
import { useText } from '../../l10n';
import styles from './legend.module.css';
import { ModalPanel } from './modal-panel';

export interface LegendRow {
  title: string;
  text?: string;
  /** An icon, or a sample of what the screen shows. */
  sign?: ReactNode;
}

export interface LegendSection {
  title: string;
  /** A divider is a line between two groups of rows. */
  rows: readonly (LegendRow | 'divider')[];
}

export function Legend({ sections }: { sections: readonly LegendSection[] }) {
  const t = useText();
  return (
    <ModalPanel title={t('legend')} padded={false}>
      {sections.map((section) => (
        <LegendRows key={section.title} {...section} />
      ))}
    </ModalPanel>
  );
}

export const LegendRows = ({ title, rows }: LegendSection) => (
  <section className={styles.section}>
    <h3 className={styles.title}>{title}</h3>
    <ul className={styles.rows}>
      {rows.map((row, index) =>
        row === 'divider' ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: a line has nothing but its position
          <li key={index} className={styles.divider} aria-hidden="true" />
        ) : (
          <li key={row.title} className={styles.row}>
            <span className={styles.sign}>{row.sign}</span>
            <div>
              <strong>{row.title}</strong>
              {row.text && <p>{row.text}</p>}
            </div>
          </li>
        ),
      )}
    </ul>
  </section>
);
