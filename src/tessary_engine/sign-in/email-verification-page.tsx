// Opened by the link in the mail to a new user: confirms the e-mail address, and signs the user in.
import { useEffect, useRef, useState } from 'react';
import { currentLocation, navigate, useParams } from '../../foundation/navigation/navigation';
import type { RouteName } from '../../foundation/navigation/routes';
import { signOut } from '../../foundation/sign-out';
import { operate } from '../../foundation/store/use-store';
import { type AccountTextKey, useAccountText } from '../../l10n';
import { accountFailures, isUnanswered, RequestException } from '../../shared/errors';
import { KitButton } from '../../ui/kit/kit-button';
import { useCloseOverlay } from '../../ui/kit/overlays';
import { showSnackMessage } from '../../ui/kit/snacks';
import { ErrorState, LoadingState } from '../../ui/kit/states';
import { redirectIfBarred } from './redirect-if-barred';
import { ReturnToLogin, SignInPanel } from './sign-in-panel';

/** Messages for links that the service refuses. */
const refusals: Record<number, AccountTextKey> = {
  [accountFailures.usedToken]: 'verificationLinkUsed',
  [accountFailures.invalidToken]: 'verificationLinkInvalid',
};

/** The next page, its message, and the e-mail address if the link has signed the user in. Rejects if a retry may help. */
async function verify(token: string): Promise<[RouteName, AccountTextKey, email?: string | null]> {
  try {
    return ['index', 'emailVerified', await redirectIfBarred(operate('verifyEmail', { token }))];
  } catch (error) {
    const refusal = error instanceof RequestException && refusals[error.code];
    if (refusal) return ['login', refusal];
    throw error;
  }
}

/** The link signs in anyone who opens it, even if another person has signed up with this address. */
function SignedInUser({ email }: { email: string }) {
  const t = useAccountText();
  const close = useCloseOverlay();
  const leave = () => {
    close?.();
    void signOut();
  };
  return (
    <>
      <p>{t('loggedInAs', { email })}</p>
      <p>
        {t('notYourAccount')} <KitButton kind="text" label={t('logOut')} onPress={leave} />
      </p>
    </>
  );
}

/** Falls back to a short message if the dialog can't be loaded. */
async function showSignedInUser(title: string, email: string) {
  try {
    const { showInfoDialog } = await import('../../ui/kit/confirm-dialog');
    await showInfoDialog({ title, message: <SignedInUser email={email} />, outlivesPage: true });
  } catch {
    showSnackMessage(title);
  }
}

export function EmailVerificationPage() {
  const t = useAccountText();
  const { token = '' } = useParams();
  const [failure, setFailure] = useState<AccountTextKey>();
  const confirmAddress = async () => {
    setFailure(undefined);
    try {
      const [next, message, email] = await verify(token);
      if (email) void showSignedInUser(t(message), email);
      if (currentLocation()?.name !== 'verify-email') return; // the user has left, or the page about a barred account has opened
      if (!email) showSnackMessage(t(message), next === 'login' ? 'failure' : 'news');
      await navigate(next, {}, { replace: true });
    } catch (error) {
      setFailure(isUnanswered(error) ? 'noAnswer' : 'cannotAnswer');
    }
  };

  const confirmedToken = useRef('');
  useEffect(() => {
    if (confirmedToken.current === token) return; // a link works only once
    confirmedToken.current = token;
    void confirmAddress();
  });
  return (
    <SignInPanel title={t('verifyingYourEmail')}>
      {failure ? (
        <>
          <ErrorState message={t(failure)} onRetry={() => void confirmAddress()} />
          <ReturnToLogin />
        </>
      ) : (
        <LoadingState />
      )}
    </SignInPanel>
  );
}
