// Explains why a user can't sign in: the account is closed, or suspended for some time.
import { appSettings } from '../../foundation/app-settings';
import { useRouteLocation } from '../../foundation/navigation/navigation';
import { useSession } from '../../foundation/store/session';
import { useAccountText, useFormat } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import styles from './sign-in.module.css';
import { ReturnToLogin, SignInPanel } from './sign-in-panel';

export function BarredAccountPage() {
  const t = useAccountText();
  const session = useSession();
  // Read even where the result goes unused, since hooks must run in the same order on each render.
  // With an address, the route decides between the two explanations; hosted in another app, the
  // session does. Any route other than the closed one shows the suspension.
  const isClosedPage = useRouteLocation((location) => location?.name === 'zk/account-closed');
  // Inside another app, this page has no address, and there is no sign-in page.
  const isClosed = appSettings.isHosted ? session?.isClosed : isClosedPage;
  return (
    <SignInPanel title={t(isClosed ? 'accountClosed' : 'accountSuspended')}>
      <div className={styles.notice}>
        <span className={styles.ring}>
          <Icon name={isClosed ? 'closeAccount' : 'suspend'} size={24} />
        </span>
        {isClosed ? <p>{t('aboutClosedAccount')}</p> : <Suspension />}
      </div>
      {!appSettings.isHosted && <ReturnToLogin />}
    </SignInPanel>
  );
}

function Suspension() {
  const t = useAccountText();
  const { formatDate } = useFormat();
  // The session may be missing, for instance when the page is opened by its address, so it falls
  // back to an empty object. The two dates are independent: each line appears if its own date is
  // known, and the general explanation stays in either case.
  const { suspendedAt, suspendedUntil } = useSession() ?? {};
  return (
    <div>
      <p>{t('aboutSuspendedAccount')}</p>
      {suspendedAt && <p>{t('suspendedSince', { date: formatDate('dayOfYear', suspendedAt) })}</p>}
      {suspendedUntil && <p>{t('suspendedUntil', { date: formatDate('dayOfYear', suspendedUntil) })}</p>}
    </div>
  );
}
