// Shows the pages, unless nobody can use the app right now: during maintenance, and while its data can't be opened.
import type { ReactNode } from 'react';
import { appSettings } from '../foundation/app-settings';
import { useRemoteFlag } from '../foundation/remote-settings';
import { useWorkerCondition } from '../foundation/worker-condition';
import { retryWorker } from '../foundation/worker-link';
import { useKitText } from '../l10n';
import { ErrorState } from '../ui/kit/states';
import { LoadingScreen } from '../ui/shell/loading-screen';
import { AppLogo } from '../ui/shell/logos';
import { PoweredByBadge } from '../ui/shell/powered-by-badge';
import styles from './start-gate.module.css';

const isBuiltForMaintenance = appSettings.get('maintenance', 'flag', false);

export function StartGate({ children }: { children: ReactNode }) {
  const isInMaintenance = useRemoteFlag('maintenance') || isBuiltForMaintenance;
  const condition = useWorkerCondition();
  if (isInMaintenance) return <MaintenancePage />;
  if (condition === 'broken') return <CouldNotStart />;
  return condition === 'retrying' ? <LoadingScreen /> : children;
}

function MaintenancePage() {
  const t = useKitText();
  return (
    <main className={styles.maintenance}>
      <AppLogo size={72} isNamed={false} />
      <h1 className={styles.title}>{t('scheduledMaintenance')}</h1>
      <PoweredByBadge />
    </main>
  );
}

function CouldNotStart() {
  const t = useKitText();
  return (
    <main className={styles.failure}>
      <ErrorState title={t('couldNotStart')} message={t('couldNotStartMessage')} onRetry={retryWorker} />
    </main>
  );
}
