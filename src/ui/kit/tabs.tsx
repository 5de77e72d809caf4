// `Tabs` shows one of several panels at a time. A single tab has no bar; a bar that is too long scrolls. The bar is one Tab stop: arrow
// keys lead from tab to tab.
import { type KeyboardEvent, type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { classNames } from './class-names';
import { Icon, type IconName } from './icon';
import styles from './tabs.module.css';

export type TabRow<Id extends string = string> = { id: Id; label: string; icon?: IconName; content: ReactNode };

type TabsProps<Id extends string> = {
  /** What the tabs are about, for screen readers. */
  label: string;
  tabs: readonly TabRow<Id>[];
  /** When left out, the control keeps its own tab and begins with the first. */
  selected?: Id;
  onChange?: (id: Id) => void;
  /** Keeps the bar in sight. For tabs in an element that scrolls on its own, not with the page. */
  staysInSight?: boolean;
  className?: string;
};

export function Tabs<Id extends string>(props: TabsProps<Id>) {
  const { label, tabs, selected, onChange, staysInSight, className } = props;
  const bar = useRef<HTMLDivElement>(null);
  const panelId = useId();
  const [ownId, setOwnId] = useState<Id>();
  const chosen = tabs.find(({ id }) => id === (selected ?? ownId)) ?? tabs[0];
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tab that is chosen now is read from the page
  useEffect(() => {
    const tab = bar.current?.querySelector<HTMLElement>('[aria-selected="true"]');
    if (tab)
      tab.parentElement?.scrollTo({ left: tab.offsetLeft - (tab.parentElement.clientWidth - tab.offsetWidth) / 2 });
  }, [chosen?.id]);
  if (!chosen || tabs.length < 2) return <div className={className}>{chosen?.content}</div>;

  const choose = ({ id }: TabRow<Id>) => {
    if (id === chosen.id) return;
    setOwnId(id);
    onChange?.(id);
  };
  const moveByKey = (event: KeyboardEvent) => {
    if (event.altKey || event.ctrlKey || event.metaKey) return; // shortcuts of the browser, such as "back"
    const index = tabs.indexOf(chosen);
    const next = { ArrowRight: index + 1, ArrowLeft: index - 1, Home: 0, End: -1 }[event.key];
    const tab = next === undefined ? undefined : tabs.at(next % tabs.length);
    if (!tab) return;
    event.preventDefault();
    choose(tab);
    (bar.current?.children[tabs.indexOf(tab)] as HTMLElement | undefined)?.focus();
  };
  return (
    <div className={classNames(styles.tabs, className)} data-stays={staysInSight || undefined}>
      <div ref={bar} role="tablist" className={styles.bar} aria-label={label} onKeyDown={moveByKey}>
        {tabs.map((tab) => (
          <button
            key={tab.id}
            type="button"
            role="tab"
            id={`${panelId}-${tab.id}`}
            className={styles.tab}
            aria-selected={tab === chosen}
            aria-controls={tab === chosen ? panelId : undefined}
            tabIndex={tab === chosen ? 0 : -1}
            onClick={() => choose(tab)}
          >
            {tab.icon && <Icon name={tab.icon} size={16} />}
            {tab.label}
          </button>
        ))}
      </div>
      <div
        key={chosen.id}
        role="tabpanel"
        id={panelId}
        aria-labelledby={`${panelId}-${chosen.id}`}
        className={styles.panel}
      >
        {chosen.content}
      </div>
    </div>
  );
}
