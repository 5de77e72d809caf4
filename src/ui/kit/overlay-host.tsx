// `OverlayHost` stands once at the root of the page and draws what `showAppModal` and `showPopover` open.
// A part of the app with its own theme or providers puts a further one inside them: the latest host gets the new overlays.
import { lazy, Suspense, useEffect, useState, useSyncExternalStore } from 'react';
import { currentOverlays, joinOverlays, type OverlayLog, watchOverlays } from './overlays';

const OverlayView = lazy(() => import('./overlay-view'));

type OverlayHostProps = {
  /** The theme's scope for what it shows, as "account-theme". */
  className?: string;
  /** Hears of named overlays that open and close. */
  onLog?: OverlayLog;
};

export function OverlayHost({ className, onLog }: OverlayHostProps) {
  const [key] = useState(() => ({}));
  const overlays = useSyncExternalStore(watchOverlays, currentOverlays);
  useEffect(() => joinOverlays(key, onLog), [key, onLog]);

  return (
    <Suspense>
      {overlays
        .filter((overlay) => overlay.host === key)
        .map((overlay) => (
          <OverlayView key={overlay.id} overlay={overlay} className={className} />
        ))}
    </Suspense>
  );
}
