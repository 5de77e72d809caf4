// The requests of the account service that a visit begins and ends with; `account-calls.ts` has them all.
import type { CaptchaAction } from '../../platform/captcha';
import { accountFailures } from '../../shared/errors';
import type { AccountCall } from '../account-client';
import { confirmationTokenError, constantError, sessionError, unknownError } from './account-errors';

/** Proves to the service that a person has filled in the form. */
export interface Captcha {
  captchaToken?: string;
}

/**
 * Callers spread these fields at the top level of the body, beside `user` and not inside it. The
 * action names the form that the token was requested for.
 */
const captcha = ({ captchaToken }: Captcha, action: CaptchaAction) => ({
  captcha_token_v3: captchaToken,
  captcha_action_v3: action,
});

export interface Credentials extends Captcha {
  email: string;
  password: string;
}

export interface SignUpForm extends Credentials {
  firstName: string;
  lastName: string;
  /** A day such as "1990-05-31". */
  bornAt: string;
  marketingConsent?: boolean;
}

export interface PasswordReset {
  /** From the link in the mail. */
  token: string;
  password: string;
  passwordConfirmation: string;
}

/**
 * Returns its argument unchanged. It is there for the types: TypeScript checks the literal and
 * infers `Result` from what `read` returns, or takes `void` if there is no `read`.
 */
export const call = <Result = void>(declared: AccountCall<Result>) => declared;

/**
 * Hands the reply on unread, as `unknown`, so the caller has to check its form. Leaving out `read`
 * instead would lose the reply.
 */
export const wholeReply = (body: unknown) => body;

/** The service has all addresses in lower case. */
const normalizeEmail = (typed: string) => typed.trim().toLowerCase();

/**
 * For requests marked `isAnonymous`, a 401 reaches their own `readError`, so a form can show why
 * it was refused. For the others, `AccountClient` turns it into an "Unauthorized" error first.
 */
export const firstAccountCalls = {
  // Only the email is normalized; the password is sent exactly as typed. After the two are taken
  // out, `rest` holds the captcha token.
  signIn: ({ email, password, ...rest }: Credentials) =>
    call({
      verb: 'post',
      path: ['sessions'],
      body: { user: { email: normalizeEmail(email), password }, ...captcha(rest, 'login') },
      read: wholeReply,
      readError: sessionError(true),
      isAnonymous: true,
    }),
  /** With a token that a host application has handed over. */
  signInByOperator: (jwt: string) =>
    call({
      verb: 'post',
      path: ['sessions', 'operator'],
      headers: { 'X-OPERATOR-JWT': jwt },
      body: { user: {} },
      read: wholeReply,
      readError: sessionError(true),
      isAnonymous: true,
    }),
  // Not anonymous, so a 401 doesn't get to `sessionError`. Other refusals are read without the
  // sign-in messages for `email` and `jwt`.
  refresh: () =>
    call({
      verb: 'post',
      path: ['sessions', 'refresh'],
      body: {},
      read: wholeReply,
      readError: sessionError(),
      opensSession: true,
    }),
  // Consent that wasn't given is sent as false, not left out. There is no `read`, so the caller
  // learns only that the sign-up was accepted. Messages about `date_of_birth` come back under
  // `born_at`.
  signUp: ({ email, password, firstName, lastName, bornAt, marketingConsent = false, ...rest }: SignUpForm) =>
    call({
      verb: 'post',
      path: ['accounts'],
      body: {
        user: {
          date_of_birth: bornAt,
          email: normalizeEmail(email),
          first_name: firstName,
          last_name: lastName,
          password,
          marketing_consent: marketingConsent,
        },
        ...captcha(rest, 'signup'),
      },
      readError: sessionError(),
      isAnonymous: true,
    }),
  // Unlike in the other forms, the email is at the top level of the body, not in `user`.
  requestPasswordReset: ({ email, ...rest }: Captcha & { email: string }) =>
    call({
      verb: 'post',
      path: ['accounts', 'request_password_reset'],
      body: { email: normalizeEmail(email), ...captcha(rest, 'forgot_password') },
      readError: sessionError(),
      isAnonymous: true,
    }),
  // A refusal carries no messages for the fields, just the code `failed`.
  resetPassword: ({ token, password, passwordConfirmation }: PasswordReset) =>
    call({
      verb: 'put',
      path: ['accounts', 'reset_password'],
      body: { user: { password, password_confirmation: passwordConfirmation, reset_password_token: token } },
      readError: constantError(accountFailures.failed),
      isAnonymous: true,
    }),
  // Shares its error reader with `confirmEmail`, so a closed or suspended account is reported here
  // too.
  resendVerificationEmail: ({ email, password, ...rest }: Credentials) =>
    call({
      verb: 'post',
      path: ['email_verifications'],
      body: { user: { email: normalizeEmail(email), password }, ...captcha(rest, 'resend_email_verification') },
      readError: confirmationTokenError,
      isAnonymous: true,
    }),
  // Without a verb this counts as a get, so its answer doesn't clear the client's cache.
  confirmEmail: (token: string) =>
    call({
      path: ['email_verifications'],
      query: { confirmation_token: token },
      read: wholeReply,
      readError: confirmationTokenError,
      isAnonymous: true,
    }),

  // Needs the session, so it has to be sent before that ends.
  deleteDevice: (id: string) => call({ verb: 'delete', path: ['devices', id], readError: unknownError('StoreDevice') }),
};
