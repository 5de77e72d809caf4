// `AccordionGroup` lists things of which at most one is unfolded.
import { type ReactNode, useId, useState } from 'react';
import styles from './accordion.module.css';
import { CollapsiblePanel } from './collapsible-panel';
import { Icon } from './icon';

export type AccordionItem = {
  key: string;
  header: ReactNode;
  body: ReactNode;
  /** Stays in sight under the body. */
  footer?: ReactNode;
};

type AccordionGroupProps = {
  items: readonly AccordionItem[];
  initially?: 'allClosed' | 'onlyFirstOpen';
};

export function AccordionGroup({ items, initially = 'allClosed' }: AccordionGroupProps) {
  const id = useId();
  const [openKey, setOpenKey] = useState(initially === 'onlyFirstOpen' ? items[0]?.key : undefined);
  return (
    <div className={styles.group}>
      {items.map(({ key, header, body, footer }) => {
        const open = key === openKey;
        const panelId = `${id}-${key}`;
        return (
          <section key={key} className={styles.item}>
            <button
              type="button"
              className={styles.header}
              aria-expanded={open}
              aria-controls={panelId}
              onClick={() => setOpenKey(open ? undefined : key)}
            >
              <span className={styles.words}>{header}</span>
              <Icon name="chevronDown" size={20} className={styles.arrow} />
            </button>
            <CollapsiblePanel id={panelId} open={open}>
              <div className={styles.body}>{body}</div>
            </CollapsiblePanel>
            {footer}
          </section>
        );
      })}
    </div>
  );
}
