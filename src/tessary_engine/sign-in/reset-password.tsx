// Opened by the link of a mail: sets a new password. Whether the service accepts it or not, the sign-in form is next.

import { navigate, rememberPage, useParams } from '../../foundation/navigation/navigation';
import { operate } from '../../foundation/store/use-store';
import { useAccountText } from '../../l10n';
import { RequestException } from '../../shared/errors';
import { showSnackMessage } from '../../ui/kit/snacks';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import { ReturnToLogin, SignInPanel } from './sign-in-panel';

/** False if the service refuses. Other failures, such as of the network, are thrown: the form stays, and can be sent again. */
async function isAccepted(request: Promise<unknown>): Promise<boolean> {
  try {
    await request;
    return true;
  } catch (error) {
    if (error instanceof RequestException) return false;
    throw error;
  }
}

export function ResetPassword() {
  const t = useAccountText();
  const { token = '' } = useParams();
  return (
    <SignInPanel title={t('setNewPassword')}>
      <FormView
        form={forms.resetPassword}
        action={t('changePassword')}
        onSubmit={async ({ password, password_confirmation: passwordConfirmation }) => {
          const isStillHere = rememberPage();
          const isDone = await isAccepted(operate('resetPassword', { token, password, passwordConfirmation }));
          if (isDone) showSnackMessage(t('passwordReset'));
          else showSnackMessage(t('resetLinkInvalid'), 'failure');
          if (isStillHere()) await navigate('login', {}, { replace: true });
        }}
      />
      <ReturnToLogin />
    </SignInPanel>
  );
}
