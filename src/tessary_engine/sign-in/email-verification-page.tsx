// Opened by the link of the mail: confirms the address, and signs its owner in.
import { useEffect, useRef, useState } from 'react';
import { currentPlace, navigate, useParams } from '../../foundation/navigation';
import type { RouteName } from '../../foundation/routes';
import { operate } from '../../foundation/use-store';
import { type AccountTextKey, useAccountText } from '../../l10n';
import { accountFailures, RequestException } from '../../shared/errors';
import { showSnackMessage } from '../../ui/kit/snacks';
import { ErrorState, LoadingState } from '../../ui/kit/states';
import { ReturnToLogin, SignInPanel } from './sign-in-panel';

/** Where the link leads, and what to say there. It fails only when nobody has answered. */
async function verify(token: string): Promise<[RouteName, AccountTextKey]> {
  try {
    await operate('verifyEmail', { token });
    return ['index', 'emailVerified'];
  } catch (error) {
    if (!(error instanceof RequestException)) throw error;
    return ['login', error.code === accountFailures.usedToken ? 'verificationLinkUsed' : 'verificationLinkInvalid'];
  }
}

export function EmailVerificationPage() {
  const t = useAccountText();
  const { token = '' } = useParams();
  const [isUnanswered, setUnanswered] = useState(false);
  const follow = async () => {
    setUnanswered(false);
    try {
      const [next, message] = await verify(token);
      if (currentPlace()?.name !== 'verify-email') return; // the user didn't wait for it
      showSnackMessage(t(message));
      await navigate(next, {}, { replace: true });
    } catch {
      setUnanswered(true);
    }
  };

  const followed = useRef('');
  useEffect(() => {
    if (followed.current === token) return; // a link works only once
    followed.current = token;
    void follow();
  });
  return (
    <SignInPanel title={t('verifyingYourEmail')}>
      {isUnanswered ? (
        <>
          <ErrorState message={t('notSent')} onRetry={() => void follow()} />
          <ReturnToLogin />
        </>
      ) : (
        <LoadingState />
      )}
    </SignInPanel>
  );
}
