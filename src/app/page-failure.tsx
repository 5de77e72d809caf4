// What stands in the place of a page, or of the whole app, when it failed.
import { useEffect, useState } from 'react';
import { useKitText } from '../l10n';
import { refetchScripts, refetchWrongScripts } from '../platform/fresh-files';
import type { Failure } from '../ui/kit/error-boundary';
import { ErrorState, LoadingState } from '../ui/kit/states';

/** In milliseconds, for a look at whether there is a network. */
const NETWORK_TIMEOUT_MS = 10_000;

/** What can't be run has come cut short, or isn't a script at all. A reload has to wait for the right one. */
let repairScripts = refetchWrongScripts;
addEventListener('vite:preloadError', ({ payload }) => {
  if (payload instanceof SyntaxError) repairScripts = refetchScripts;
});

function PageFailure({ failure }: { failure: Failure }) {
  const kit = useKitText();
  const [isRetrying, setRetrying] = useState(false);

  /**
   * Browsers may remember that a part failed to load, and a new release has other parts: only the whole app helps, loaded anew
   * at the same address. Without a network that would end in an empty window, so the message stays until there is one.
   */
  const retry = async () => {
    setRetrying(true);
    const signal = AbortSignal.timeout(NETWORK_TIMEOUT_MS);
    const answer = await fetch(location.pathname, { method: 'HEAD', cache: 'no-store', signal }).catch(() => undefined);
    if (!answer?.ok) return setRetrying(false);
    await repairScripts();
    location.reload();
  };

  useEffect(() => {
    if (failure !== 'missing') return;
    window.addEventListener('online', retry);
    return () => window.removeEventListener('online', retry);
  });

  if (isRetrying) return <LoadingState />;
  return <ErrorState message={failure === 'fault' ? kit('appFault') : undefined} onRetry={retry} />;
}

export const showFailure = (failure: Failure) => <PageFailure failure={failure} />;
