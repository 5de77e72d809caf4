// What both the log-in and the sign-up form do with an e-mail address and a password.
import type { Credentials } from '../../data/calls/first-account-calls';
import { operate } from '../../foundation/use-store';
import { fetchCaptchaToken } from '../../platform/captcha';
import { RequestException } from '../../shared/errors';
import type { ModeProps } from './authentication-page';
import { redirectIfBarred } from './redirect-if-barred';

/** The service wants the e-mail address confirmed first. */
const unconfirmed = [1, 2];

export async function signInWith(credentials: Credentials, onUnconfirmed: ModeProps['onUnconfirmed']) {
  try {
    const captchaToken = await fetchCaptchaToken('login');
    await redirectIfBarred(operate('signIn', { ...credentials, captchaToken }));
  } catch (error) {
    if (!(error instanceof RequestException && unconfirmed.includes(error.code))) throw error;
    onUnconfirmed(credentials);
  }
}
