// `BottomBar` leads to the main sections on a phone, within reach of a thumb.
import { useEffect } from 'react';
import { useKitText } from '../../l10n';
import { Icon } from '../kit/icon';
import { markRoot } from '../kit/root-mark';
import styles from './bottom-bar.module.css';
import { type MenuItem, useBottomBarMenu } from './menu';
import { MenuControl, useIsCurrent } from './menu-control';

/**
 * `AppFrame` mounts this only in windows narrower than 768 pixels, on pages that don't hide it.
 * Labels serve as keys, so no two items may share one.
 */
export function BottomBar() {
  const kit = useKitText();
  useEffect(() => markRoot('data-menu-below'), []);
  return (
    <nav className={styles.bar} aria-label={kit('menu')}>
      {useBottomBarMenu().map((item) => (
        <Tile key={item.label} item={item} />
      ))}
    </nav>
  );
}

/**
 * A component for each item, because `useIsCurrent` is a hook and can't be called inside the `map`
 * callback, whose number of calls may change.
 */
function Tile({ item }: { item: MenuItem }) {
  const isCurrent = useIsCurrent(item);
  return (
    <MenuControl item={item} className={styles.tile}>
      <span className={styles.pill}>{item.icon && <Icon name={item.icon} size={22} active={isCurrent} />}</span>
      <span className={styles.label}>{item.label}</span>
    </MenuControl>
  );
}
