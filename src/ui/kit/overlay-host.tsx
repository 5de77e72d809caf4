// `OverlayHost` is rendered once, beside the page, and shows what `showAppModal` and `showPopover` open.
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

/** Called soon after the first page: from then on, overlays can open without a connection. */
export const loadOverlays = async () => void (await Promise.all([OverlayView.preload(), MenuChoices.preload()]));

type OverlayHostProps = {
  /** The class of the overlays' theme, such as "account-theme". */
  className?: string;
  /** Called when a named overlay opens or closes. */
  onLog?: OverlayLog;
};

export function OverlayHost({ className, onLog }: OverlayHostProps) {
  const kit = useKitText();
  const overlays = useSyncExternalStore(watchOverlays, currentOverlays);
  useEffect(() => logOverlays(onLog), [onLog]);
  /** Overlays mount one by one: each disables what is outside it, so two at once would disable each other. */
  const [lastMountedId, setLastMountedId] = useState(0);
  const next = overlays.find(({ id }) => id > lastMountedId);

  const closeFailed = ({ close }: Overlay, failure: Failure) => {
    close();
    showSnackMessage(kit(failure === 'fault' ? 'appFault' : 'couldNotLoad'), 'failure');
  };
  return overlays
    .filter(({ id }) => !next || id <= next.id)
    .map((overlay) => (
      <ErrorBoundary key={overlay.id} onFailure={(failure) => closeFailed(overlay, failure)}>
        <OverlayView overlay={overlay} className={className} onMounted={setLastMountedId} />
      </ErrorBoundary>
    ));
}
