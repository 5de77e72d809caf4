// `KeepMounted` hides a long page instead of unmounting it: a slow phone takes long to render it. Restores the scroll position afterwards.
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { useIsSearching } from '../../foundation/navigation/search';
import styles from './keep-mounted.module.css';

export function KeepMounted({ isHidden, children }: { isHidden: boolean; children: ReactNode }) {
  const scrollTop = useRef<number>(undefined);
  const [wasSeen, setSeen] = useState(!isHidden);
  if (!isHidden && !wasSeen) setSeen(true);
  const isSearching = useIsSearching();
  useLayoutEffect(() => {
    if (isSearching && wasSeen) scrollTop.current = scrollY;
  }, [isSearching, wasSeen]);
  useLayoutEffect(() => {
    if (isHidden || scrollTop.current === undefined) return;
    scrollTo({ top: scrollTop.current, behavior: 'instant' });
    scrollTop.current = undefined;
  }, [isHidden]);
  return (
    <div className={styles.page} data-aside={isHidden || undefined}>
      {wasSeen && children}
    </div>
  );
}
