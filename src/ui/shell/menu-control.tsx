// `MenuControl` is one entry of a menu, as a link to a page or as a button.
import type { MouseEvent, ReactNode } from 'react';
import { goTo, isMenuItemSelected, menuTarget } from '../../foundation/navigation/destinations';
import { useSeason } from '../../foundation/season/scope';
import { type KitMenuEntry, openKitMenu } from '../kit/kit-menu';
import { openLink } from '../kit/open-link';
import type { MenuItem, MenuRow } from './menu';
import { PageLink } from './page-link';
import { useSection } from './sections';

/**
 * The type check comes first because a divider is a string, on which `in` would throw.
 */
const isItem = (row: MenuRow): row is MenuItem => typeof row === 'object' && 'label' in row;

/** An entry is marked on its page and on the pages within it, and so is one whose submenu leads there. */
export function useIsCurrent({ route, redirectRoute, children = [] }: MenuItem): boolean {
  const section = useSection();
  // Looks one level deep into the submenu. "Formats" in the bottom bar has no route of its own,
  // yet is marked on `lineups` because a child leads there.
  const routes = [route, redirectRoute, ...children.filter(isItem).map((child) => child.route)];
  return isMenuItemSelected(
    routes.filter((name) => name !== undefined),
    section,
  );
}

/**
 * The first target present wins: route, then web page, then action. Submenus aren't opened here.
 */
function openItem({ route, url, action }: MenuItem) {
  if (route) void goTo(menuTarget(route));
  else if (url) openLink(url, { inAppBrowser: true });
  else action?.();
}

async function chooseFromSubmenu(item: MenuItem, anchor: Element): Promise<MenuItem | undefined> {
  const rows = item.children ?? [];
  // Headings and dividers are mapped too instead of being dropped, so that an index in the menu is
  // the same index in `rows`. In the settings submenu, the heading is 0 and push notifications are
  // 1.
  const entries = rows.map((row, index): KitMenuEntry<number> => {
    if (row === 'divider') return row;
    if ('heading' in row) return { heading: row.heading };
    const { label, detail, icon, trailing, isChosen: selected } = row;
    return { value: index, label, detail, icon, trailing, selected };
  });
  const chosenIndex = await openKitMenu({ entries, placement: 'right' }, anchor, item.label);
  // Compared with undefined, since 0 is a valid choice, such as the first language.
  const row = chosenIndex === undefined ? undefined : rows[chosenIndex];
  return row && isItem(row) ? row : undefined;
}

interface MenuControlProps {
  item: MenuItem;
  className?: string;
  /** Called once the entry, or one in its submenu, was chosen. */
  onChosen?: () => void;
  children: ReactNode;
}

/**
 * Both hooks run before the branch on `item.route`, so their order stays the same whichever
 * element is drawn.
 */
export function MenuControl({ item, className, onChosen, children }: MenuControlProps) {
  const season = useSeason();
  const isCurrent = useIsCurrent(item);
  const sharedProps = { className, 'data-current': isCurrent || undefined };

  if (item.route) {
    // The link needs its target while rendering, so it is worked out from the season alone,
    // without a location. If there is none, the bare route is used.
    const [to, target] = menuTarget(item.route)({ location: undefined, season }) ?? [item.route];
    return (
      <PageLink
        {...sharedProps}
        to={to}
        target={target}
        aria-current={isCurrent ? 'page' : undefined}
        onClick={onChosen}
      >
        {children}
      </PageLink>
    );
  }
  // `currentTarget` is taken from the event at once, as React clears it when the handler has
  // returned, which happens at the first `await`. A submenu closed without a choice ends here, so
  // `onChosen` isn't called.
  const press = async ({ currentTarget }: MouseEvent<HTMLElement>) => {
    const chosen = item.children ? await chooseFromSubmenu(item, currentTarget) : item;
    if (!chosen) return;
    onChosen?.();
    openItem(chosen);
  };
  return (
    <button {...sharedProps} type="button" aria-haspopup={item.children && 'menu'} onClick={press}>
      {children}
    </button>
  );
}
