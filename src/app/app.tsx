// The app's root: the frame and the page that belong to the address, and what every page stands in.

import { languageSettings } from '../foundation/app-settings';
import { usePlace } from '../foundation/navigation';
import { routeOf } from '../foundation/place';
import { LanguageProvider } from '../l10n';
import { logEvent } from '../platform/analytics';
import { FaultBoundary } from '../ui/kit/fault-boundary';
import { OverlayHost } from '../ui/kit/overlay-host';
import { SnackHost } from '../ui/kit/snack-host';
import { LoadingScreen } from '../ui/shell/loading-screen';
import { AppState } from './app-state';
import { frames } from './frames';
import { showFailure } from './page-failure';
import { PageSlot } from './page-slot';
import { StartAlerts } from './start-alerts';
import { StartGate } from './start-gate';

export const App = () => (
  <LanguageProvider settings={languageSettings}>
    <FaultBoundary instead={showFailure}>
      <AppState />
      <StartGate>
        <CurrentPage />
      </StartGate>
      <Overlays />
      <SnackHost />
      <StartAlerts />
    </FaultBoundary>
  </LanguageProvider>
);

/** The frame stays where it is as long as the next page stands in the same one. */
function CurrentPage() {
  const name = usePlace((place) => place?.name);
  const { page, frame } = name ? routeOf(name) : {};
  if (!page || !frame) return <LoadingScreen />;
  const Frame = frames[frame];
  return (
    <Frame>
      <PageSlot name={page} />
    </Frame>
  );
}

/** They wear the colours of the page that they lie over. */
function Overlays() {
  const isAccount = usePlace((place) => place && routeOf(place.name).frame !== 'main');
  return <OverlayHost onLog={logEvent} className={isAccount ? 'account-theme' : undefined} />;
}
