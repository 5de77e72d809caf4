// `AdBanner` lies at the lower edge of the window, or at the right edge of a very wide one, and is hidden while the user types.
// `AppFrame` leaves room for it.
import { useEffect, useRef, useState } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { type Adverts, type BannerSize, currentAdverts } from '../../platform/adverts';
import { useBreakpoint } from '../kit/breakpoints';
import styles from './ad-banner.module.css';
import { adSlotSizeFor, adUnitFor } from './ad-slot';
import { watchKeyboard } from './watch-keyboard';

/**
 * Asks for the adverts only if the setting is on; it counts as off when absent. `Banner` is a
 * component of its own so that its hooks run only when there are adverts to show.
 */
export function AdBanner() {
  const adverts = appSettings.get('advertising.isEnabled', 'flag', false) ? currentAdverts() : undefined;
  return adverts && <Banner adverts={adverts} />;
}

const platform = /iPhone|iPad/.test(navigator.userAgent) ? 'ios' : 'android';

function Banner({ adverts }: { adverts: Adverts }) {
  const holder = useRef<HTMLDivElement>(null);
  // A first guess from the window, so that room is reserved before the advert arrives.
  // `showBanner` later replaces it with the size it reports.
  const [size, setSize] = useState<BannerSize | undefined>(() =>
    adSlotSizeFor(appSettings, { width: innerWidth, height: innerHeight }),
  );
  const isAtRightEdge = useBreakpoint() >= 1920;
  const [isTyping, setTyping] = useState(false);
  useEffect(() => watchKeyboard(setTyping), []);

  // Runs once for each `adverts` object, not when the window is resized. A failure clears the
  // size, which hides the banner and gives its room back.
  useEffect(() => {
    const slotSize = adSlotSizeFor(appSettings, { width: innerWidth, height: innerHeight });
    if (!holder.current) return;
    adverts
      .showBanner(holder.current, adUnitFor(appSettings, platform), slotSize)
      .then(setSize, () => setSize(undefined));
  }, [adverts]);

  // The cleanup removes both properties before each new run, so a move between the edges leaves no
  // stale room. At the lower edge, a height of 50 reserves 50 + 10 + 10 = 70 pixels, or more if
  // `--safe-bottom` exceeds 10.
  useEffect(() => {
    const { style } = document.documentElement;
    if (size && isAtRightEdge) style.setProperty('--banner-width', `${size.width}px`);
    if (size && !isAtRightEdge && !isTyping)
      style.setProperty('--banner-height', `calc(${size.height}px + 10px + max(10px, var(--safe-bottom)))`);
    return () => {
      style.removeProperty('--banner-width');
      style.removeProperty('--banner-height');
    };
  }, [size, isAtRightEdge, isTyping]);

  return (
    <aside className={styles.banner} data-beside={isAtRightEdge || undefined} hidden={!size || isTyping}>
      <div ref={holder} style={size} />
    </aside>
  );
}
