// `AppBar` heads a page: the way back or the menu, the title, what can be done on the page, and the search in its place.
import { type KeyboardEvent, type ReactNode, use, useLayoutEffect, useRef, useState } from 'react';
import { goBack } from '../../foundation/back';
import { type Target, usePlace } from '../../foundation/navigation';
import type { RouteName } from '../../foundation/routes';
import { useCompetition } from '../../foundation/scope';
import { closeSearch, openSearch, setSearch, useIsSearching, useSearch } from '../../foundation/search';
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

/** Where "back" leads when nothing was open before. */
export interface ParentPage {
  to: RouteName;
  target?: Target;
}

interface AppBarProps {
  title: string;
  parent?: ParentPage;
  /** A few `BarButton`s; `SearchButton` is one. */
  actions?: ReactNode;
}

export function AppBar({ title, actions, parent }: AppBarProps) {
  const isSearching = useIsSearching();
  return (
    <div className={styles.bar}>
      {isSearching ? <SearchLine /> : <Leading parent={parent} />}
      <Title title={title} isHidden={isSearching} />
      {actions && (
        <div className={styles.actions} hidden={isSearching}>
          {actions}
        </div>
      )}
    </div>
  );
}

/** What the keyboard stood on as a title went: the words of a control, or none for the title itself. */
let lastFocus: string | undefined;

const wordsOf = (element: Element) => element.getAttribute('aria-label') ?? element.textContent ?? '';

const controlCalled = (words: string) =>
  [...document.querySelectorAll<HTMLElement>(':is([data-page-header], main) :is(button, a)')].find(
    (control) => wordsOf(control) === words,
  );

/** A new page is announced, and the keyboard goes on from its title. So it does when a search ends. */
function Title({ title, isHidden }: { title: string; isHidden: boolean }) {
  const heading = useRef<HTMLHeadingElement>(null);
  const route = usePlace((place) => place?.name);
  // Before the page is painted: whoever goes on from there at once isn't called back.
  useLayoutEffect(() => {
    if (recordPageChange(`${route} ${isHidden}`) && !isHidden) heading.current?.focus({ preventScroll: true });
  }, [route, isHidden]);
  // A page may be drawn anew once it has loaded: the keyboard goes on from the control that it stood on.
  useLayoutEffect(() => {
    const isLost = lastFocus !== undefined && document.activeElement === document.body;
    if (isLost) ((lastFocus && controlCalled(lastFocus)) || heading.current)?.focus({ preventScroll: true });
    return () => {
      const { activeElement, body } = document;
      lastFocus =
        activeElement === body ? undefined : activeElement?.matches('button, a') ? wordsOf(activeElement) : '';
    };
  }, []);
  return (
    <h1 ref={heading} dir="auto" className={styles.title} data-hidden={isHidden || undefined} tabIndex={-1}>
      {title}
    </h1>
  );
}

function Leading({ parent: given }: Pick<AppBarProps, 'parent'>) {
  const kit = useKitText();
  const { exit } = use(FrameContext);
  const around = usePlace((place) => place && parentOf(place.name)) ?? exit;
  const parent = given ?? (around && { to: around });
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
  const [isNew] = useState(!query);
  const leave = ({ key }: KeyboardEvent) => key === 'Escape' && !query && closeSearch();
  return (
    <>
      <BarButton icon="back" aria-label={kit('closeSearch')} onPress={closeSearch} />
      <search className={styles.search} onKeyDown={leave}>
        <SearchField query={query} onQuery={setSearch} bare autoFocus={isNew} />
      </search>
    </>
  );
}

/** Opens the search of the page, whose list follows `useSearch()`. */
export function SearchButton() {
  const kit = useKitText();
  return <BarButton icon="search" aria-label={kit('search')} onPress={openSearch} />;
}
