// `SetAside` takes a long page out of sight while something else has its place. It stays drawn: a slow phone would need too long
// to make it again. Who comes back finds it where they left it.
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { useIsSearching } from '../../foundation/search';
import styles from './set-aside.module.css';

export function SetAside({ when: isAside, children }: { when: boolean; children: ReactNode }) {
  const top = useRef<number>(undefined);
  const [wasSeen, setSeen] = useState(!isAside);
  if (!isAside && !wasSeen) setSeen(true);
  const isLeaving = useIsSearching();
  useLayoutEffect(() => {
    if (isLeaving && wasSeen) top.current = scrollY;
  }, [isLeaving, wasSeen]);
  useLayoutEffect(() => {
    if (isAside || top.current === undefined) return;
    scrollTo({ top: top.current, behavior: 'instant' });
    top.current = undefined;
  }, [isAside]);
  return (
    <div className={styles.page} data-aside={isAside || undefined}>
      {wasSeen && children}
    </div>
  );
}
