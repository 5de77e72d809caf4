// `SideDrawer` stands beside the pages of the game on wide windows: a rail of icons, or the whole menu. It comes back as the user left it.
import { useEffect } from 'react';
import { useDrawer } from '../../foundation/drawer';
import { useKitText } from '../../l10n';
import { useBreakpoint } from '../kit/breakpoints';
import { KitButton } from '../kit/kit-button';
import { useStableCallback } from '../kit/use-stable-callback';
import { DrawerMenu } from './drawer-menu';
import { useHoverLabel } from './hover-label';
import styles from './side-drawer.module.css';

export function SideDrawer() {
  const kit = useKitText();
  const drawer = useDrawer();
  // The drawer keeps one expanded state for each position, so toggling the menu over the page on a
  // narrower window leaves the choice for wide ones as it was.
  const position = useBreakpoint() < 1440 ? 'over' : 'beside';
  const isExpanded = drawer.isExpanded[position];
  // Floating implies expanded. That is why the scrim, Escape and a chosen menu entry can all use
  // `toggle` to close the menu.
  const isFloating = position === 'over' && isExpanded;
  // The effect below depends on `toggle`. A new function at each render would make it remove and
  // add its listener every time.
  const toggle = useStableCallback(() => drawer.toggle(position));
  // Labels on hover are for the rail of icons; the expanded menu goes without them.
  const label = useHoverLabel(!isExpanded);

  // Listens only while the menu floats. Otherwise Escape would open a collapsed drawer, or shrink
  // one that stands beside the page.
  useEffect(() => {
    if (!isFloating) return;
    // An Escape that another control has already handled, and marked with `preventDefault`, is
    // left alone, so that one key press doesn't close two things.
    const close = ({ key, defaultPrevented }: KeyboardEvent) => key === 'Escape' && !defaultPrevented && toggle();
    addEventListener('keydown', close);
    return () => removeEventListener('keydown', close);
  }, [isFloating, toggle]);

  return (
    <>
      {isFloating && <div className={styles.scrim} onPointerDown={toggle} />}
      <div className={styles.drawer} data-expanded={isExpanded || undefined} data-floating={isFloating || undefined}>
        <div className={styles.content} {...label.triggers}>
          <DrawerMenu isExpanded={isExpanded} onChosen={isFloating ? toggle : undefined} />
        </div>
        {label.shown && (
          <span className={styles.label} style={{ top: label.shown.top }} aria-hidden="true">
            {label.shown.text}
          </span>
        )}
        <KitButton
          kind="text"
          variant="dark"
          icon="chevronRight"
          iconSize={20}
          square={24}
          shape="circle"
          className={styles.toggle}
          aria-label={kit(isExpanded ? 'shrinkMenu' : 'expandMenu')}
          onPress={toggle}
        />
      </div>
    </>
  );
}
