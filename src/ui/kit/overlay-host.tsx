// `OverlayHost` stands once beside the page and draws what `showAppModal` and `showPopover` open.
import { useEffect, useState, useSyncExternalStore } from 'react';
import { useKitText } from '../../l10n';
import { ErrorBoundary, type Failure } from './error-boundary';
import { MenuChoices } from './kit-menu';
import { lazyComponent } from './lazy-component';
import { LoadingState } from './loading-state';
import styles from './overlay-host.module.css';
import { currentOverlays, logOverlays, type Overlay, type OverlayLog, watchOverlays } from './overlays';
import { showSnackMessage } from './snacks';

const OverlayView = lazyComponent(
  async () => (await import('./overlay-view')).OverlayView,
  <div className={styles.waiting}>
    <LoadingState />
  </div>,
);

/** Not part of the first load, but to be there before the user is in a tunnel. */
export const loadOverlays = async () => void (await Promise.all([OverlayView.preload(), MenuChoices.preload()]));

type OverlayHostProps = {
  /** The theme's scope for what it shows, as "account-theme". */
  className?: string;
  /** Hears of named overlays that open and close. */
  onLog?: OverlayLog;
};

export function OverlayHost({ className, onLog }: OverlayHostProps) {
  const kit = useKitText();
  const overlays = useSyncExternalStore(watchOverlays, currentOverlays);
  useEffect(() => logOverlays(onLog), [onLog]);
  /** Each takes the page below out of use as it comes: of two that came at once, neither could be used. */
  const [lastDrawn, setLastDrawn] = useState(0);
  const next = overlays.find(({ id }) => id > lastDrawn);

  const closeFailed = ({ close }: Overlay, failure: Failure) => {
    close();
    showSnackMessage(kit(failure === 'fault' ? 'appFault' : 'couldNotLoad'), 'failure');
  };
  return overlays
    .filter(({ id }) => !next || id <= next.id)
    .map((overlay) => (
      <ErrorBoundary key={overlay.id} onFailure={(failure) => closeFailed(overlay, failure)}>
        <OverlayView overlay={overlay} className={className} onDrawn={setLastDrawn} />
      </ErrorBoundary>
    ));
}
