// The log-in form. What follows a sign-in is up to the routes: they lead on from here as soon as somebody is signed in.

import { currentInvitation } from '../../foundation/invitation';
import { routes } from '../../foundation/routes';
import { useAccountText } from '../../l10n';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import type { ModeProps } from './authentication-page';
import { logInWith } from './log-in-with';
import { SignInPanel, WayOn } from './sign-in-panel';

/** What a push message is about waits as well, but may be no game, and who gets messages has an account. */
const isGameWaiting = () => currentInvitation()?.startsWith(routes['push-message'].path) === false;

export function LogIn({ isFocused, draft, onUnconfirmed }: ModeProps) {
  const t = useAccountText();
  return (
    <SignInPanel title={t('logIn')} lead={t('loginWithYour')} intro={isGameWaiting() && t('gameIsWaiting')}>
      <FormView
        form={forms.login}
        action={t('logIn')}
        draft={draft}
        isFocused={isFocused}
        onSubmit={(credentials) => logInWith(credentials, onUnconfirmed)}
      />
      <WayOn to="forgot-password">{t('forgotPassword')}</WayOn>
      <WayOn to="signup" question={t('newToTessary')}>
        {t('createAnAccount')}
      </WayOn>
    </SignInPanel>
  );
}
