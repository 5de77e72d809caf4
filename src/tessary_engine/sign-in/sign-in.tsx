// The log-in form. What follows a sign-in is up to the routes: they lead on from here as soon as somebody is signed in.

import { currentInvitation } from '../../foundation/invitation';
import { routes } from '../../foundation/routes';
import { useAccountText } from '../../l10n';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import type { ModeProps } from './authentication-page';
import { SignInLink, SignInPanel } from './sign-in-panel';
import { signInWith } from './sign-in-with';

/** What a push message is about waits as well, but may be no game, and who gets messages has an account. */
const isGameWaiting = () => currentInvitation()?.startsWith(routes['push-message'].path) === false;

export function SignIn({ isFocused, draft, onUnconfirmed }: ModeProps) {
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
