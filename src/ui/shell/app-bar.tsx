// `AppBar` is the top of a page: the button for "back" or the menu, the title and the page's actions, or the search instead.
import { type KeyboardEvent, type ReactNode, use, useLayoutEffect, useRef, useState } from 'react';
import { goBack } from '../../foundation/navigation/back';
import { type Target, useRouteLocation } from '../../foundation/navigation/navigation';
import type { RouteName } from '../../foundation/navigation/routes';
import { closeSearch, openSearch, setSearch, useIsSearching, useSearch } from '../../foundation/navigation/search';
import { useCompetition } from '../../foundation/season/scope';
import { useKitText } from '../../l10n';
import { BarButton } from '../kit/bar-button';
import { useBreakpoint } from '../kit/breakpoints';
import { showAppModal } from '../kit/overlays';
import { SearchField } from '../kit/search-field';
import styles from './app-bar.module.css';
import { CompetitionBadge } from './competition-badge';
import { DrawerMenu } from './drawer-menu';
import { FrameContext } from './frame-context';
import { recordPageChange } from './page-change';
import { parentOf } from './sections';

/** Where "back" leads if the app was opened on this page. */
export interface ParentPage {
  to: RouteName;
  target?: Target;
}

interface AppBarProps {
  title: string;
  parent?: ParentPage;
  /** A few buttons, such as `SearchButton`. */
  actions?: ReactNode;
}

export function AppBar({ title, actions, parent }: AppBarProps) {
  const isSearching = useIsSearching();
  return (
    <div className={styles.bar}>
      {isSearching ? <SearchLine /> : <BackOrMenuButton parent={parent} />}
      <Title title={title} isHidden={isSearching} />
      {actions && (
        <div className={styles.actions} hidden={isSearching}>
          {actions}
        </div>
      )}
    </div>
  );
}

/** What had the focus when the last title was removed: the text of a button or link, '' for anything else, undefined for nothing. */
let lastFocus: string | undefined;

const labelOf = (element: Element) => element.getAttribute('aria-label') ?? element.textContent ?? '';

const findControl = (label: string) =>
  [...document.querySelectorAll<HTMLElement>(':is([data-page-header], main) :is(button, a)')].find(
    (control) => labelOf(control) === label,
  );

/** Takes the focus on a new page, and after a search: screen readers read it out, and the keyboard moves on from there. */
function Title({ title, isHidden }: { title: string; isHidden: boolean }) {
  const heading = useRef<HTMLHeadingElement>(null);
  const route = useRouteLocation((location) => location?.name);
  // Runs before the page is painted: later, the user may have moved on to a control.
  useLayoutEffect(() => {
    if (recordPageChange(`${route} ${isHidden}`) && !isHidden) heading.current?.focus({ preventScroll: true });
  }, [route, isHidden]);
  // A page may mount again once it has loaded. The focus then returns to the control that had it.
  useLayoutEffect(() => {
    const isLost = lastFocus !== undefined && document.activeElement === document.body;
    if (isLost) ((lastFocus && findControl(lastFocus)) || heading.current)?.focus({ preventScroll: true });
    return () => {
      const { activeElement, body } = document;
      lastFocus =
        activeElement === body ? undefined : activeElement?.matches('button, a') ? labelOf(activeElement) : '';
    };
  }, []);
  return (
    <h1 ref={heading} dir="auto" className={styles.title} data-hidden={isHidden || undefined} tabIndex={-1}>
      {title}
    </h1>
  );
}

function BackOrMenuButton({ parent: ownParent }: Pick<AppBarProps, 'parent'>) {
  const kit = useKitText();
  const { exit } = use(FrameContext);
  const parentRoute = useRouteLocation((location) => location && parentOf(location.name)) ?? exit;
  const parent = ownParent ?? (parentRoute && { to: parentRoute });
  const isNarrow = useBreakpoint() < 768;
  if (parent)
    return <BarButton icon="back" aria-label={kit('back')} onPress={() => goBack(parent.to, parent.target)} />;
  return isNarrow && <MenuButton />;
}

/** Opens the drawer on a phone, and shows which competition the app is about. */
function MenuButton() {
  const kit = useKitText();
  const competition = useCompetition();
  const open = () =>
    showAppModal((close) => <DrawerMenu isExpanded onChosen={close} onClose={close} />, {
      side: 'start',
      label: kit('menu'),
    });
  return (
    <button type="button" className={styles.menu} aria-label={kit('menu')} aria-haspopup="dialog" onClick={open}>
      <CompetitionBadge competition={competition} />
    </button>
  );
}

function SearchLine() {
  const kit = useKitText();
  const query = useSearch() ?? '';
  const [wasOpenedEmpty] = useState(!query);
  const closeIfEmpty = ({ key }: KeyboardEvent) => key === 'Escape' && !query && closeSearch();
  return (
    <>
      <BarButton icon="back" aria-label={kit('closeSearch')} onPress={closeSearch} />
      <search className={styles.search} onKeyDown={closeIfEmpty}>
        <SearchField query={query} onQuery={setSearch} bare autoFocus={wasOpenedEmpty} />
      </search>
    </>
  );
}

/** Opens the search of the page, whose list follows `useSearch()`. */
export function SearchButton() {
  const kit = useKitText();
  return <BarButton icon="search" aria-label={kit('search')} onPress={openSearch} />;
}
