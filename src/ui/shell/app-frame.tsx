// `AppFrame` stays around the app's pages while they change: the menu beside or under them, the header that `PageScaffold` fills, and the
// place of a banner.
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useRouteLocation } from '../../foundation/navigation/navigation';
import { type Route, type RouteName, routes } from '../../foundation/navigation/routes';
import { useKitText } from '../../l10n';
import { currentAdverts } from '../../platform/adverts';
import { useBreakpoint } from '../kit/breakpoints';
import { classNames } from '../kit/class-names';
import { lazyComponent } from '../kit/lazy-component';
import { markRoot } from '../kit/root-mark';
import { watchHeaderHeight } from '../kit/watch-header-height';
import styles from './app-frame.module.css';
import { BottomBar } from './bottom-bar';
import { FrameContext } from './frame-context';
import { SideDrawer } from './side-drawer';
import { matchStatusBar } from './status-bar';

interface AppFrameProps {
  /** For a frame without the app's menu: where "back" leads from its top pages. */
  exit?: RouteName;
  /** The class of a theme, such as "account-theme". */
  className?: string;
  children: ReactNode;
}

/** Only phone apps have adverts. */
const AdBanner = lazyComponent(async () => (await import('./ad-banner')).AdBanner, null);

export function AppFrame({ exit, className, children }: AppFrameProps) {
  const kit = useKitText();
  const [headerElement, setHeaderElement] = useState<HTMLElement | null>(null);
  const main = useRef<HTMLElement>(null);
  const menu = useMenuPlace(exit === undefined);
  useEffect(() => matchStatusBar(headerElement), [headerElement]);
  useEffect(keepClearOfHeader, []);
  useEffect(() => markRoot('data-framed'), []);
  useEffect(() => watchFocus(headerElement), [headerElement]);
  return (
    <FrameContext value={{ headerElement, exit }}>
      <button type="button" className={styles.skip} onClick={() => main.current?.focus()}>
        {kit('skipToContent')}
      </button>
      <div className={classNames(styles.frame, className)} data-menu={menu}>
        {menu === 'side' && <SideDrawer />}
        <header ref={setHeaderElement} className={styles.header} data-page-header />
        <main ref={main} className={styles.main} tabIndex={-1}>
          {children}
        </main>
        {menu === 'bottom' && <BottomBar />}
      </div>
      {currentAdverts() && <AdBanner />}
    </FrameContext>
  );
}

/** Controls that get the focus, and scroll targets, appear below the header. */
const keepClearOfHeader = () =>
  watchHeaderHeight((height) => {
    document.documentElement.style.setProperty('--header-height', `${height}px`);
    document.querySelector<HTMLElement>('[data-page-header]')?.style.setProperty('--own-height', `${height}px`);
  });

/** Marks the root while the focus is in the header. Removing a focused control sends no event, so each press checks again. */
function watchFocus(header: HTMLElement | null) {
  const check = () =>
    document.documentElement.toggleAttribute('data-focus-in-header', header?.contains(document.activeElement) ?? false);
  const events = ['focusin', 'focusout', 'pointerdown', 'keydown'];
  check(); // the first page's title may have the focus already
  for (const event of events) addEventListener(event, check, true);
  return () => {
    for (const event of events) removeEventListener(event, check, true);
    document.documentElement.removeAttribute('data-focus-in-header');
  };
}

function useMenuPlace(hasMenu: boolean): 'side' | 'bottom' | undefined {
  const isWide = useBreakpoint() >= 768;
  const hidesBottomBar = useRouteLocation((location) => location && (routes[location.name] as Route).hidesBottomBar);
  if (!hasMenu) return undefined;
  if (isWide) return 'side';
  return hidesBottomBar ? undefined : 'bottom';
}
