// Signs in with an e-mail address and a password, for the sign-in and the sign-up form.
import type { Credentials } from '../../data/calls/first-account-calls';
import { operate } from '../../foundation/store/use-store';
import { fetchCaptchaToken } from '../../platform/captcha';
import { RequestException } from '../../shared/errors';
import type { SignInFormProps } from './authentication-page';
import { redirectIfBarred } from './redirect-if-barred';

/** The service's codes for an e-mail address that must be confirmed first. */
const unconfirmed = [1, 2];

export async function signInWith(credentials: Credentials, onUnconfirmed: SignInFormProps['onUnconfirmed']) {
  try {
    const captchaToken = await fetchCaptchaToken('login');
    await redirectIfBarred(operate('signIn', { ...credentials, captchaToken }));
  } catch (error) {
    if (!(error instanceof RequestException && unconfirmed.includes(error.code))) throw error;
    onUnconfirmed(credentials);
  }
}
