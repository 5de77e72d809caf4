// The pages "Picks" and "Predictions", which the game's web site shows within the app.
import { useEffect, useState, useSyncExternalStore } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { useParams } from '../../foundation/navigation';
import { useText } from '../../l10n';
import { forInAppBrowser } from '../../platform/external-link';
import { ErrorState, LoadingState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import styles from './picks-page.module.css';

export function PicksPage() {
  const t = useText();
  const page = useParams().rosterType === 'pick' ? 'picks' : 'predictions';
  return (
    <PageScaffold title={t(page)}>
      <SitePage key={page} title={t(page)} path={`/${page}`} />
    </PageScaffold>
  );
}

const watchConnection = (listener: () => void) => {
  const news = ['online', 'offline'];
  for (const name of news) addEventListener(name, listener);
  return () => {
    for (const name of news) removeEventListener(name, listener);
  };
};

/** What has come stays, also when the connection goes. */
function SitePage({ title, path }: { title: string; path: string }) {
  const t = useText();
  const isOnline = useSyncExternalStore(watchConnection, () => navigator.onLine);
  const [isLoaded, setLoaded] = useState(false);
  const [isWanted, setWanted] = useState(isOnline);
  useEffect(() => {
    if (isOnline) setWanted(true);
  }, [isOnline]);
  if (!isWanted || !(isOnline || isLoaded))
    return <ErrorState message={t('pageNeedsConnection')} onRetry={() => setWanted(navigator.onLine)} />;
  return (
    <div className={styles.page} aria-busy={!isLoaded}>
      {!isLoaded && <LoadingState />}
      <iframe
        className={styles.frame}
        title={title}
        src={forInAppBrowser(appSettings.get('website', 'text', '') + path)}
        onLoad={() => setLoaded(true)}
      />
    </div>
  );
}
