// The root component: the page of the current address in its frame, and what all pages share, such as overlays.
import { type ReactNode, useEffect } from 'react';
import { appSettings, languageSettings } from '../foundation/app-settings';
import { useLookup, useRouteLocation } from '../foundation/navigation/navigation';
import { isPending, routeOf } from '../foundation/navigation/route-location';
import { useStore } from '../foundation/store/use-store';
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

/** The frame stays mounted if the next page has the same one. */
function CurrentPage() {
  const name = useRouteLocation((location) => location?.name);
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

/** Refetches the competitions if the cache lacks the one in the address. If that fails, shows an error: the page would wait forever. */
function SeasonGate({ children }: { children: ReactNode }) {
  const isWaiting = useRouteLocation((location) => location !== undefined && isPending(location));
  const since = useLookup((lookup) => lookup.since);
  const { rows, status, error, refresh } = useStore('competitions', null);
  const isUnknownCompetition = isWaiting && rows.length > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: refetches for each address
  useEffect(() => {
    if (isUnknownCompetition) refresh();
  }, [isUnknownCompetition, refresh, since]);
  if (!isWaiting || status === 'loading' || !(error || status === 'empty')) return children;
  return (
    <PageScaffold title={appSettings.get('name', 'text')} documentTitle="">
      <ErrorState onRetry={refresh} />
    </PageScaffold>
  );
}

/** Overlays have the theme of the page below them. */
function Overlays() {
  const isAccount = useRouteLocation((location) => location && routeOf(location.name).frame !== 'main');
  return <OverlayHost onLog={logEvent} className={isAccount ? 'account-theme' : undefined} />;
}
