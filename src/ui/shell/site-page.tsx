// `SitePage` shows a page of the game's web site within the app, as large as what holds it.
import { useEffect, useState, useSyncExternalStore } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { useText } from '../../l10n';
import { forInAppBrowser } from '../../platform/external-link';
import { ErrorState, LoadingState } from '../kit/states';
import styles from './site-page.module.css';

const watchConnection = (listener: () => void) => {
  const events = ['online', 'offline'];
  for (const name of events) addEventListener(name, listener);
  return () => {
    for (const name of events) removeEventListener(name, listener);
  };
};

/** Once loaded, the page stays, even if the connection is lost. */
export function SitePage({ title, path }: { title: string; path: string }) {
  const t = useText();
  const isOnline = useSyncExternalStore(watchConnection, () => navigator.onLine);
  const [isLoaded, setLoaded] = useState(false);
  const [wasOnline, setWasOnline] = useState(isOnline);
  useEffect(() => {
    if (isOnline) setWasOnline(true);
  }, [isOnline]);
  if (!wasOnline || !(isOnline || isLoaded))
    return <ErrorState message={t('pageNeedsConnection')} onRetry={() => setWasOnline(navigator.onLine)} />;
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
