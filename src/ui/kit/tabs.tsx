// `Tabs` shows one of several panels at a time. A single tab needs no bar; where there is no room for all, the bar scrolls.
import { type ReactNode, useEffect, useRef } from 'react';
import { Tabs as AriaTabs, Tab, TabList, TabPanel } from 'react-aria-components/Tabs';
import { classNames } from './class-names';
import { Icon, type IconName } from './icon';
import styles from './tabs.module.css';

export type TabRow<Id extends string = string> = { id: Id; label: string; icon?: IconName; content: ReactNode };

type TabsProps<Id extends string> = {
  /** What the tabs are about, for screen readers. */
  label: string;
  tabs: readonly TabRow<Id>[];
  /** The chosen tab; the control keeps its own, from the first, when left out. */
  selected?: Id;
  onChange?: (id: Id) => void;
  className?: string;
};

export function Tabs<Id extends string>({ label, tabs, selected, onChange, className }: TabsProps<Id>) {
  const bar = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tab that is chosen now is read from the page
  useEffect(() => {
    const tab = bar.current?.querySelector<HTMLElement>('[data-selected]');
    if (tab)
      tab.parentElement?.scrollTo({ left: tab.offsetLeft - (tab.parentElement.clientWidth - tab.offsetWidth) / 2 });
  }, [selected]);
  if (tabs.length < 2) return <div className={className}>{tabs[0]?.content}</div>;
  return (
    <AriaTabs
      className={classNames(styles.tabs, className)}
      selectedKey={selected}
      onSelectionChange={(id) => onChange?.(id as Id)}
    >
      <TabList ref={bar} className={styles.bar} aria-label={label}>
        {tabs.map((tab) => (
          <Tab key={tab.id} id={tab.id} className={styles.tab}>
            {tab.icon && <Icon name={tab.icon} size={16} />}
            {tab.label}
          </Tab>
        ))}
      </TabList>
      {tabs.map((tab) => (
        <TabPanel key={tab.id} id={tab.id} className={styles.panel}>
          {tab.content}
        </TabPanel>
      ))}
    </AriaTabs>
  );
}
