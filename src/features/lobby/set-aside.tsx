// `SetAside` takes a long page out of sight while something else has its place. It stays drawn: a slow phone would need too long
// to make it again. Who comes back finds it where they left it.
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { useScreen } from '../../foundation/screen-state';
import { search } from '../../foundation/search';
import styles from './set-aside.module.css';

export function SetAside({ when: isAside, children }: { when: boolean; children: ReactNode }) {
  const place = useRef<number>(undefined);
  const isLeaving = useScreen(search, ({ isSearching }) => isSearching);
  useLayoutEffect(() => {
    if (isLeaving) place.current = scrollY;
  }, [isLeaving]);
  useLayoutEffect(() => {
    if (isAside || place.current === undefined) return;
    scrollTo({ top: place.current, behavior: 'instant' });
    place.current = undefined;
  }, [isAside]);
  return (
    <div className={styles.page} data-aside={isAside || undefined}>
      {children}
    </div>
  );
}
