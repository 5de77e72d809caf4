// Requests a mail with a link to set a new password. The outcome is the same for an address without an account.
import { useState } from 'react';
import { navigate } from '../../foundation/navigation/navigation';
import { operate } from '../../foundation/store/use-store';
import { useAccountText } from '../../l10n';
import { fetchCaptchaToken } from '../../platform/captcha';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import type { SignInFormProps } from './authentication-page';
import { redirectIfBarred } from './redirect-if-barred';
import styles from './sign-in.module.css';
import { ReturnToLogin, SignInLink, SignInPanel } from './sign-in-panel';

/** Moves the focus to the outcome: the field that had it is disabled. */
const focusText = (text: HTMLElement | null) => text?.focus();

export function ForgotPassword({ isFocused, draft }: SignInFormProps) {
  const t = useAccountText();
  const [isSent, setSent] = useState(false);
  return (
    <SignInPanel title={t('resetYourPassword')} intro={t('aboutPasswordReset')} onClose={() => void navigate('login')}>
      <FormView
        form={forms.forgotPassword}
        action={t('resetPassword')}
        draft={draft}
        isFocused={isFocused}
        onSubmit={async (request) => {
          const captchaToken = await fetchCaptchaToken('forgot_password');
          await redirectIfBarred(operate('requestPasswordReset', { ...request, captchaToken }));
          setSent(true);
        }}
        outcome={
          isSent && (
            <p ref={focusText} tabIndex={-1} className={styles.outcome}>
              {t('resetMailSent')}
            </p>
          )
        }
      />
      <ReturnToLogin />
      <SignInLink to="signup" question={t('noTessaryYet')}>
        {t('createAnAccount')}
      </SignInLink>
    </SignInPanel>
  );
}
