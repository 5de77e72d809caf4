// `OverlayHost` stands once at the root of the page and draws what `showAppModal` and `showPopover` open.
// A part of the app with its own theme or providers puts a further one inside them: the latest host gets the new overlays.
import { lazy, Suspense, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { currentOverlays, joinOverlays, type OverlayLog, watchOverlays } from './overlays';

const loadView = () => import('./overlay-view');
const OverlayView = lazy(loadView);

/** Not part of the first load, but to be there before the user is in a tunnel. */
export async function loadOverlays() {
  await Promise.all([loadView(), import('./kit-menu')]);
}

type OverlayHostProps = {
  /** The theme's scope for what it shows, as "account-theme". */
  className?: string;
  /** Hears of named overlays that open and close. */
  onLog?: OverlayLog;
};

export function OverlayHost({ className, onLog }: OverlayHostProps) {
  const [key] = useState(() => ({}));
  const overlays = useSyncExternalStore(watchOverlays, currentOverlays);
  const log = useRef(onLog);
  useEffect(() => {
    log.current = onLog;
  });
  useEffect(() => joinOverlays(key, (event, parameters) => log.current?.(event, parameters)), [key]);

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
