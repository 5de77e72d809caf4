// `HeaderTabs` are a header's row that switches what the page lists, such as "All", "Leagues" and "Contests".
import { useEffect, useRef } from 'react';
import styles from './header-tabs.module.css';

interface HeaderTabsProps<Id extends string> {
  /** What the choice is about, for screen readers. */
  label: string;
  tabs: readonly { id: Id; label: string }[];
  selected: Id;
  onSelect: (id: Id) => void;
}

export function HeaderTabs<Id extends string>({ label, tabs, selected, onSelect }: HeaderTabsProps<Id>) {
  const selectedTab = useRef<HTMLButtonElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each choice is brought into view
  useEffect(() => {
    // In the next frame, which has a layout anyway: measuring here would force another one.
    const frame = requestAnimationFrame(() => {
      const [tab, row] = [selectedTab.current, selectedTab.current?.parentElement].map((part) =>
        part?.getBoundingClientRect(),
      );
      // Scrolls only the row, not the page: the user may have come back to a position far below it.
      if (tab && row) selectedTab.current?.parentElement?.scrollBy(tab.x + tab.width / 2 - row.x - row.width / 2, 0);
    });
    return () => cancelAnimationFrame(frame);
  }, [selected]);
  return (
    <fieldset className={styles.tabs} aria-label={label}>
      {tabs.map((tab) => (
        <button
          key={tab.id}
          ref={tab.id === selected ? selectedTab : undefined}
          type="button"
          className={styles.tab}
          aria-pressed={tab.id === selected}
          onClick={() => onSelect(tab.id)}
        >
          {tab.label}
        </button>
      ))}
    </fieldset>
  );
}
