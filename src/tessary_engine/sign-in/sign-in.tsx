// The sign-in form. Once the user is signed in, the rules of the routes lead on from here.

import { currentInvitation } from '../../foundation/navigation/after-sign-in';
import { routes } from '../../foundation/navigation/routes';
import { useAccountText } from '../../l10n';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import type { SignInFormProps } from './authentication-page';
import { SignInLink, SignInPanel } from './sign-in-panel';
import { signInWith } from './sign-in-with';

/** False for a push message: it may be about something else, and its user already has an account. */
const isGameWaiting = () => currentInvitation()?.startsWith(routes['push-message'].path) === false;

export function SignIn({ isFocused, draft, onUnconfirmed }: SignInFormProps) {
  const t = useAccountText();
  return (
    <SignInPanel title={t('logIn')} lead={t('loginWithYour')} intro={isGameWaiting() && t('gameIsWaiting')}>
      <FormView
        form={forms.login}
        action={t('logIn')}
        draft={draft}
        isFocused={isFocused}
        onSubmit={(credentials) => signInWith(credentials, onUnconfirmed)}
      />
      <SignInLink to="forgot-password">{t('forgotPassword')}</SignInLink>
      <SignInLink to="signup" question={t('newToTessary')}>
        {t('createAnAccount')}
      </SignInLink>
    </SignInPanel>
  );
}
