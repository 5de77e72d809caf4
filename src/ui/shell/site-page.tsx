// `SitePage` shows a page of the game's web site within the app, as large as what holds it.
import { useEffect, useState, useSyncExternalStore } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { useText } from '../../l10n';
import { forInAppBrowser } from '../../platform/external-link';
import { ErrorState, LoadingState } from '../kit/states';
import styles from './site-page.module.css';

const watchConnection = (listener: () => void) => {
  const news = ['online', 'offline'];
  for (const name of news) addEventListener(name, listener);
  return () => {
    for (const name of news) removeEventListener(name, listener);
  };
};

/** Once loaded, the page stays, even if the connection is lost. */
export function SitePage({ title, path }: { title: string; path: string }) {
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
