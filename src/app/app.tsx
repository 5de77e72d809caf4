// The app's root: the frame and the page that belong to the address, and what every page stands in.
import { type ReactNode, useEffect } from 'react';
import { appSettings, languageSettings } from '../foundation/app-settings';
import { useLookup } from '../foundation/lookup';
import { usePlace } from '../foundation/navigation';
import { isPending, routeOf } from '../foundation/place';
import { useStore } from '../foundation/use-store';
import { LanguageProvider } from '../l10n';
import { logEvent } from '../platform/analytics';
import { ErrorBoundary } from '../ui/kit/error-boundary';
import { OverlayHost } from '../ui/kit/overlay-host';
import { SnackHost } from '../ui/kit/snack-host';
import { ErrorState } from '../ui/kit/states';
import { LoadingScreen } from '../ui/shell/loading-screen';
import { PageScaffold } from '../ui/shell/page-scaffold';
import { AppState } from './app-state';
import { frames } from './frames';
import { showFailure } from './page-failure';
import { PageSlot } from './page-slot';
import { StartAlerts } from './start-alerts';
import { StartGate } from './start-gate';

export const App = () => (
  <LanguageProvider settings={languageSettings}>
    <ErrorBoundary fallback={showFailure}>
      <AppState />
      <StartGate>
        <CurrentPage />
      </StartGate>
      <Overlays />
      <SnackHost />
      <StartAlerts />
    </ErrorBoundary>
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
      <SeasonGate>
        <PageSlot name={page} />
      </SeasonGate>
    </Frame>
  );
}

/** Without its competition, or one that is so new that only the back end knows it, a page would wait for ever. */
function SeasonGate({ children }: { children: ReactNode }) {
  const isWaiting = usePlace((place) => place !== undefined && isPending(place));
  const since = useLookup((lookup) => lookup.since);
  const { rows, status, error, refresh } = useStore('competitions', null);
  const isUnknown = isWaiting && rows.length > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each address is asked for
  useEffect(() => {
    if (isUnknown) refresh();
  }, [isUnknown, refresh, since]);
  if (!isWaiting || status === 'loading' || !(error || status === 'empty')) return children;
  return (
    <PageScaffold title={appSettings.get('name', 'text')} documentTitle="">
      <ErrorState onRetry={refresh} />
    </PageScaffold>
  );
}

/** They wear the colours of the page that they lie over. */
function Overlays() {
  const isAccount = usePlace((place) => place && routeOf(place.name).frame !== 'main');
  return <OverlayHost onLog={logEvent} className={isAccount ? 'account-theme' : undefined} />;
}
