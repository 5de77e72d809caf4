// Sets a new password, for who comes by the link of a mail. Whether the service takes it or not, the log-in form is next.

import { navigate, notePlace, useParams } from '../../foundation/navigation';
import { operate } from '../../foundation/use-store';
import { useAccountText } from '../../l10n';
import { RequestException } from '../../shared/errors';
import { showSnackMessage } from '../../ui/kit/snacks';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import { ReturnToLogin, SignInPanel } from './sign-in-panel';

/** False when the service refuses. A network that fails says nothing of the link: the form stays, and can be sent again. */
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
          const isStillHere = notePlace();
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
