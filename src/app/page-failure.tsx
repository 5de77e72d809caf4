// `showFailure` replaces a page, or the whole app, after an error.
import { useEffect, useState } from 'react';
import { useKitText } from '../l10n';
import { refetchScripts, refetchWrongScripts } from '../platform/fresh-files';
import type { Failure } from '../ui/kit/error-boundary';
import { ErrorState, LoadingState } from '../ui/kit/states';

/** For the request that checks whether there is a network. */
const NETWORK_TIMEOUT_MS = 10_000;

/** Refetches broken scripts that the browser has cached. After a `SyntaxError`, all of them: one that was cut short looks intact. */
let repairScripts = refetchWrongScripts;
addEventListener('vite:preloadError', ({ payload }) => {
  if (payload instanceof SyntaxError) repairScripts = refetchScripts;
});

function PageFailure({ failure }: { failure: Failure }) {
  const kit = useKitText();
  const [isRetrying, setRetrying] = useState(false);

  /**
   * Reloads the whole app: browsers may remember that a file failed to load, and a new release has other files. Without a network,
   * that would end in an empty window, so the message stays until there is one.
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
