// The log-in form. What follows a sign-in is up to the routes: they lead on from here as soon as somebody is signed in.

import { currentInvitation } from '../../foundation/invitation';
import { routes } from '../../foundation/routes';
import { operate } from '../../foundation/use-store';
import { useAccountText } from '../../l10n';
import { fetchCaptchaToken } from '../../platform/captcha';
import { RequestException } from '../../shared/errors';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import type { ModeProps } from './authentication-page';
import { unlessBarred } from './refused-account';
import { SignInPanel, WayOn } from './sign-in-panel';

/** The service wants the e-mail address confirmed first. */
const unconfirmed = [1, 2];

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
        onSubmit={async (credentials) => {
          try {
            const captchaToken = await fetchCaptchaToken('login');
            await unlessBarred(operate('signIn', { ...credentials, captchaToken }));
          } catch (error) {
            if (!(error instanceof RequestException && unconfirmed.includes(error.code))) throw error;
            onUnconfirmed(credentials);
          }
        }}
      />
      <WayOn to="forgot-password">{t('forgotPassword')}</WayOn>
      <WayOn to="signup" question={t('newToTessary')}>
        {t('createAnAccount')}
      </WayOn>
    </SignInPanel>
  );
}
