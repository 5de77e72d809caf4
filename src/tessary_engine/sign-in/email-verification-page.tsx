// Opened by the link of the mail: confirms the address, and signs its owner in.
import { useEffect, useRef, useState } from 'react';
import { signOut } from '../../foundation/log-out';
import { currentPlace, navigate, useParams } from '../../foundation/navigation';
import type { RouteName } from '../../foundation/routes';
import { operate } from '../../foundation/use-store';
import { type AccountTextKey, useAccountText } from '../../l10n';
import { accountFailures, isUnanswered, RequestException } from '../../shared/errors';
import { KitButton } from '../../ui/kit/kit-button';
import { useCloseOverlay } from '../../ui/kit/overlays';
import { showSnackMessage } from '../../ui/kit/snacks';
import { ErrorState, LoadingState } from '../../ui/kit/states';
import { redirectIfBarred } from './redirect-if-barred';
import { ReturnToLogin, SignInPanel } from './sign-in-panel';

/** What the service says of a link that it doesn't take. */
const refusals: Record<number, AccountTextKey> = {
  [accountFailures.usedToken]: 'verificationLinkUsed',
  [accountFailures.invalidToken]: 'verificationLinkInvalid',
};

/** Where the link leads, what to say there, and whom it has signed in. It fails with whatever may pass. */
async function verify(token: string): Promise<[RouteName, AccountTextKey, email?: string | null]> {
  try {
    return ['index', 'emailVerified', await redirectIfBarred(operate('verifyEmail', { token }))];
  } catch (error) {
    const refusal = error instanceof RequestException && refusals[error.code];
    if (refusal) return ['login', refusal];
    throw error;
  }
}

/** Whoever opens the link is in, also when it was somebody else who has signed up. */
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

/** Whoever can't fetch the dialog is told at least that it went well. */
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
      if (currentPlace()?.name !== 'verify-email') return; // the user didn't wait for it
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
