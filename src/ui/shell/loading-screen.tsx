// `LoadingScreen` stands in for the whole app until there is a page to show.

import { appSettings } from '../../foundation/app-settings';
import { useKitText } from '../../l10n';
import styles from './loading-screen.module.css';
import { AppLogo } from './logos';
import { matchStatusBar } from './status-bar';

/** `message` says what takes so long. */
export function LoadingScreen({ message }: { message?: string }) {
  const kit = useKitText();
  return (
    <main ref={matchStatusBar} className={styles.screen}>
      <AppLogo size={56} />
      <div className={styles.track} role="status" aria-label={message ?? kit('loading')} />
      {message && <p className={styles.message}>{message}</p>}
      <small className={styles.version}>{appSettings.application.version}</small>
    </main>
  );
}
