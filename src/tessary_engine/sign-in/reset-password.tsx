// Sets a new password, for who comes by the link of a mail. However it ends, the log-in form is next.
import { useAccountText } from '../../l10n';
import { navigate, useParams } from '../../page/navigation';
import { operate } from '../../page/use-store';
import { showSnackMessage } from '../../ui/kit/snacks';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import { ReturnToLogin, SignInPanel } from './sign-in-panel';

export function ResetPassword() {
  const t = useAccountText();
  const { token = '' } = useParams();
  return (
    <SignInPanel title={t('setNewPassword')}>
      <FormView
        form={forms.resetPassword}
        action={t('changePassword')}
        onSubmit={async ({ password, password_confirmation: passwordConfirmation }) => {
          const isDone = await operate('resetPassword', { token, password, passwordConfirmation }).then(
            () => true,
            () => false,
          );
          showSnackMessage(t(isDone ? 'passwordReset' : 'resetLinkInvalid'));
          await navigate('login', {}, { replace: true });
        }}
      />
      <ReturnToLogin />
    </SignInPanel>
  );
}
