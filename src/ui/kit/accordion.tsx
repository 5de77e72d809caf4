// `AccordionGroup` lists things of which at most one is unfolded.
import { type ReactNode, useId, useState } from 'react';
import styles from './accordion.module.css';
import { CollapsiblePanel } from './collapsible-panel';
import { Icon } from './icon';

type AccordionItem = {
  key: string;
  header: ReactNode;
  /** Always visible under the header: the first part of the content, which `body` continues. */
  preview?: ReactNode;
  /** An item without one can't be unfolded. */
  body?: ReactNode;
  /** Always visible under the body. */
  footer?: ReactNode;
};

type AccordionGroupProps = {
  items: readonly AccordionItem[];
  initially?: 'allClosed' | 'onlyFirstOpen';
};

export function AccordionGroup({ items, initially = 'allClosed' }: AccordionGroupProps) {
  const [openKey, setOpenKey] = useState(initially === 'onlyFirstOpen' ? items[0]?.key : undefined);
  return (
    <div className={styles.group}>
      {items.map(({ key, ...item }) => {
        const open = key === openKey;
        return <Item key={key} {...item} open={open} onToggle={() => setOpenKey(open ? undefined : key)} />;
      })}
    </div>
  );
}

type ItemProps = Omit<AccordionItem, 'key'> & { open: boolean; onToggle: () => void };

function Item({ header, preview, body, footer, open, onToggle }: ItemProps) {
  const id = useId();
  const [isRendered, setRendered] = useState(open); // bodies are first rendered when they are opened: there may be many
  if (open && !isRendered) setRendered(true);
  const head = (
    <>
      <span className={styles.words}>{header}</span>
      <Icon name="chevronDown" size={20} className={styles.arrow} />
    </>
  );
  return (
    <section className={styles.item}>
      {body ? (
        <button type="button" className={styles.header} aria-expanded={open} aria-controls={id} onClick={onToggle}>
          {head}
        </button>
      ) : (
        <div className={styles.header}>{head}</div>
      )}
      {preview && <div className={styles.preview}>{preview}</div>}
      {body && (
        <CollapsiblePanel id={id} open={open}>
          {isRendered && <div className={styles.body}>{body}</div>}
        </CollapsiblePanel>
      )}
      {footer}
    </section>
  );
}
