// `StartGate` shows the pages unless the app can't be used: during maintenance, without its cache, or without the host app's user.
import { type ReactNode, useEffect, useState } from 'react';
import { appSettings } from '../foundation/app-settings';
import { setRemoteValues, useRemoteFlag } from '../foundation/remote-settings';
import { onResume } from '../foundation/store/on-resume';
import { useSession } from '../foundation/store/session';
import { setWorkerCondition, useWorkerCondition } from '../foundation/store/worker-condition';
import { retryWorker } from '../foundation/store/worker-link';
import { useAccountText, useKitText } from '../l10n';
import { loadNewVersion } from '../platform/new-version';
import { SignInFrame } from '../tessary_engine/frame/sign-in-frame';
import { ErrorState } from '../ui/kit/states';
import { LoadingScreen } from '../ui/shell/loading-screen';
import { AppLogo } from '../ui/shell/logos';
import { PoweredByBadge } from '../ui/shell/powered-by-badge';
import { useHostCondition } from './host-condition';
import { PageSlot } from './page-slot';
import styles from './start-gate.module.css';

const isBuiltForMaintenance = appSettings.get('maintenance', 'flag', false);

export function StartGate({ children }: { children: ReactNode }) {
  const isInMaintenance = useRemoteFlag('maintenance') || isBuiltForMaintenance;
  const condition = useWorkerCondition();
  if (isInMaintenance) return <MaintenancePage />;
  if (condition === 'broken') return <CouldNotStart />;
  if (condition === 'retrying') return <LoadingScreen />;
  return appSettings.isHosted ? <HostGate>{children}</HostGate> : children;
}

/** Inside a host app, pages need a signed-in user. While an ended session is renewed, the page stays mounted and keeps its state. */
function HostGate({ children }: { children: ReactNode }) {
  const [t, session, condition] = [useAccountText(), useSession(), useHostCondition()];
  const [wasSignedIn, setWasSignedIn] = useState(false);
  if (session?.userId && !wasSignedIn) setWasSignedIn(true);
  const retry = async () => (await import('./start-host')).signInAgain();
  if (condition === 'barred')
    return (
      <SignInFrame>
        <PageSlot name="barred-account" />
      </SignInFrame>
    );
  if (condition !== 'fine')
    return (
      <main className={styles.failure}>
        <ErrorState message={condition === 'refused' ? t('cannotAnswer') : condition.reason} onRetry={retry} />
      </main>
    );
  return session?.userId || (wasSignedIn && session?.isEnded) ? children : <LoadingScreen />;
}

const CHECK_MS = 60_000;

async function checkMaintenance() {
  if (isBuiltForMaintenance) return void (await loadNewVersion());
  const { fetchRemoteValues } = await import('../platform/remote-values');
  setRemoteValues(await fetchRemoteValues(appSettings, { isUrgent: true }));
}

/** Checks by itself whether maintenance is over: an installed app has no reload button. */
function MaintenancePage() {
  const t = useKitText();
  useEffect(() => {
    const check = () => void checkMaintenance().catch(() => undefined);
    const timer = setInterval(check, CHECK_MS);
    const stop = onResume(check);
    return () => {
      clearInterval(timer);
      stop();
    };
  }, []);
  return (
    <main className={styles.maintenance}>
      <AppLogo size={72} isNamed={false} />
      <h1 className={styles.title}>{t('scheduledMaintenance')}</h1>
      <PoweredByBadge />
    </main>
  );
}

/** A new release may have removed this worker's script from the server, and an installed app has no reload button. */
async function startAgain() {
  setWorkerCondition('retrying');
  if (!(await loadNewVersion())) retryWorker();
}

function CouldNotStart() {
  const t = useKitText();
  return (
    <main className={styles.failure}>
      <ErrorState title={t('couldNotStart')} message={t('couldNotStartMessage')} onRetry={startAgain} />
    </main>
  );
}
