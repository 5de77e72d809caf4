// Opened by the link of the mail: confirms the address, and signs its owner in.
import { useEffect, useRef } from 'react';
import { type AccountTextKey, useAccountText } from '../../l10n';
import { navigate, useParams } from '../../page/navigation';
import type { RouteName } from '../../page/routes';
import { operate } from '../../page/use-store';
import { accountFailures, RequestException } from '../../shared/errors';
import { showSnackMessage } from '../../ui/kit/snacks';
import { LoadingState } from '../../ui/kit/states';
import { SignInPanel } from './sign-in-panel';

async function verify(token: string): Promise<[RouteName, AccountTextKey]> {
  try {
    await operate('verifyEmail', { token });
    return ['index', 'emailVerified'];
  } catch (error) {
    const isUsed = error instanceof RequestException && error.code === accountFailures.usedToken;
    return ['login', isUsed ? 'verificationLinkUsed' : 'verificationLinkInvalid'];
  }
}

export function EmailVerificationPage() {
  const t = useAccountText();
  const { token = '' } = useParams();
  const followed = useRef('');
  useEffect(() => {
    if (followed.current === token) return; // a link works only once
    followed.current = token;
    void verify(token).then(([next, message]) => {
      showSnackMessage(t(message));
      return navigate(next, {}, { replace: true });
    });
  }, [token, t]);
  return (
    <SignInPanel title={t('verifyingYourEmail')}>
      <LoadingState />
    </SignInPanel>
  );
}
