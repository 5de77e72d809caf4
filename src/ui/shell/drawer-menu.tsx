// `DrawerMenu` fills the navigation drawer: logo, competition, all sections, and what belongs to the user.
// As a narrow rail, it shows icons without names.

import { useRef } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { useKitText, useText } from '../../l10n';
import { BarButton } from '../kit/bar-button';
import { Icon } from '../kit/icon';
import { useScrollListener } from '../kit/use-scroll-listener';
import { AccountMenuButton } from './account-menu-button';
import { CompetitionPicker } from './competition-picker';
import { AppLogo } from './logos';
import { type MenuItem, type MenuRow, useDrawerMenu, useLanguageMenu, useWallet } from './menu';
import styles from './menu.module.css';
import { MenuControl, useIsCurrent } from './menu-control';
import { PoweredByBadge } from './powered-by-badge';

interface DrawerMenuProps {
  /**
   * False for the narrow rail: the logo loses its name, and the badge at the foot turns vertical.
   */
  isExpanded: boolean;
  /** Called when an entry was chosen, before it is followed. */
  onChosen?: () => void;
  /** Adds a close button. */
  onClose?: () => void;
}

/**
 * Joins three sources: `useDrawerMenu` fills the scrolling list, while wallet and languages stay
 * below it in the foot, where either is left out if its hook returns undefined. `onChosen` is
 * handed down to every part that can lead away, so the owner hears of a choice wherever it is
 * made.
 */
export function DrawerMenu({ isExpanded, onChosen, onClose }: DrawerMenuProps) {
  const t = useText();
  const kit = useKitText();
  const rows = useDrawerMenu();
  const wallet = useWallet();
  const languages = useLanguageMenu();
  const list = useRef<HTMLUListElement>(null);
  useScrollListener(list, (element) => {
    // The height still hidden below the visible part. With 900 pixels of content, 600 visible and
    // 250 scrolled, 50 remain and the list counts as cut; at 295 only 5 remain, and it doesn't.
    // The margin of 8 also absorbs rounding, since `scrollTop` can be fractional while the other
    // two are whole numbers.
    const hiddenHeight = element.scrollHeight - element.clientHeight - element.scrollTop;
    element.toggleAttribute('data-cut', hiddenHeight > 8);
  });
  // `data-expanded` becomes undefined rather than false, because React would write a false data
  // attribute as the text "false", and a selector for its presence would still match.
  return (
    <nav className={styles.menu} aria-label={kit('menu')} data-expanded={isExpanded || undefined}>
      <div className={styles.head}>
        <div className={styles.brand}>
          <AppLogo isNamed={isExpanded} />
          {onClose && <BarButton icon="close" aria-label={t('close')} onPress={onClose} />}
        </div>
        {appSettings.isMultiCompetition && <CompetitionPicker onChosen={onChosen} />}
      </div>
      <ul ref={list} className={styles.list}>
        {rows.map((row, index) => (
          <Row key={keyOf(row, index)} row={row} onChosen={onChosen} />
        ))}
      </ul>
      <div className={styles.foot}>
        <Icon name="chevronDown" size={20} className={styles.moreBelow} />
        <ul>
          {wallet && (
            <li>
              <AccountMenuButton {...wallet} isExpanded={isExpanded} onChosen={onChosen} />
            </li>
          )}
          {languages && <Entry item={languages} onChosen={onChosen} />}
        </ul>
        <PoweredByBadge isVertical={!isExpanded} />
      </div>
    </nav>
  );
}

/**
 * A divider has no text, so its position is its key. Other rows use their text, which therefore
 * must not occur twice in the list.
 */
const keyOf = (row: MenuRow, index: number) => (row === 'divider' ? index : 'heading' in row ? row.heading : row.label);

/**
 * The divider has to be ruled out first, as `in` throws on a string. What is left after the label
 * check is a heading, whose short form falls back to its first three letters: "Formats" becomes
 * "For".
 */
function Row({ row, onChosen }: { row: MenuRow; onChosen?: () => void }) {
  if (row === 'divider') return <li className={styles.divider} aria-hidden="true" />;
  if ('label' in row) return <Entry item={row} onChosen={onChosen} />;
  return (
    <li className={styles.heading}>
      <span data-form="long">{row.heading}</span>
      <span data-form="short" aria-hidden="true">
        {row.short ?? row.heading.slice(0, 3)}
      </span>
    </li>
  );
}

/**
 * Draws rows of the list and the language entry alike. The right chevron tells that a press opens
 * a submenu instead of a page.
 */
function Entry({ item, onChosen }: { item: MenuItem; onChosen?: () => void }) {
  const isCurrent = useIsCurrent(item);
  return (
    <li>
      <MenuControl item={item} className={styles.entry} onChosen={onChosen}>
        {item.icon && <Icon name={item.icon} size={24} active={isCurrent} />}
        <span className={styles.label}>{item.label}</span>
        {item.children && <Icon name="chevronRight" size={16} className={styles.more} />}
      </MenuControl>
    </li>
  );
}
