// Changes the password of a user who knows the old one.

import { goBack } from '../../foundation/navigation/back';
import { rememberPage } from '../../foundation/navigation/navigation';
import { operate } from '../../foundation/store/use-store';
import { useAccountText } from '../../l10n';
import { Panel } from '../../ui/kit/panel';
import { showSnackMessage } from '../../ui/kit/snacks';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import styles from './change-password-page.module.css';

export function ChangePasswordPage() {
  const t = useAccountText();
  return (
    <PageScaffold title={t('changePassword')}>
      <Panel className={styles.page}>
        <FormView
          form={forms.changePassword}
          action={t('saveChanges')}
          onSubmit={async (passwords) => {
            // Has to be called before the await, while this page is still the current one. The
            // function it returns tells afterwards whether the user has stayed.
            const isStillHere = rememberPage();
            // A rejection leaves the handler here, so neither the success message nor the step
            // back follows, and the form gets the error to show.
            await operate('changePassword', {
              currentPassword: passwords.current_password,
              newPassword: passwords.new_password,
              newPasswordConfirmation: passwords.new_password_confirmation,
            });
            // Shown even if the user has moved on, but going back is reserved for those still
            // here. Otherwise it would pull them off the page they opened meanwhile.
            showSnackMessage(t('passwordChanged'));
            if (isStillHere()) goBack('zk/settings');
          }}
        />
      </Panel>
    </PageScaffold>
  );
}
