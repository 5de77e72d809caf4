// `KeepMounted` hides a long page instead of unmounting it, as a slow phone would need too long to render it again. Restores the scroll
// position afterwards.
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { useIsSearching } from '../../foundation/search';
import styles from './keep-mounted.module.css';

export function KeepMounted({ isHidden, children }: { isHidden: boolean; children: ReactNode }) {
  const top = useRef<number>(undefined);
  const [wasSeen, setSeen] = useState(!isHidden);
  if (!isHidden && !wasSeen) setSeen(true);
  const isLeaving = useIsSearching();
  useLayoutEffect(() => {
    if (isLeaving && wasSeen) top.current = scrollY;
  }, [isLeaving, wasSeen]);
  useLayoutEffect(() => {
    if (isHidden || top.current === undefined) return;
    scrollTo({ top: top.current, behavior: 'instant' });
    top.current = undefined;
  }, [isHidden]);
  return (
    <div className={styles.page} data-aside={isHidden || undefined}>
      {wasSeen && children}
    </div>
  );
}
