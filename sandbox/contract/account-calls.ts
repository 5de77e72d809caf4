// Accounts and their sessions: signing up and in, e-mail addresses and passwords, closing an account.
import * as v from 'valibot';
import { type Contract, exactly, mayHold, nothing } from './call';
import { anyId, anyNumber, flag, instant, text } from './values';
import { address, verificationDocument, verificationStatuses } from './verification-calls';

/**
 * Each level goes through `mayHold`, so `{}` and `{ data: null }` both pass, while a key that
 * isn't listed is a fault. A new attribute therefore has to be added here before a reply may carry
 * it. The same schema answers the session calls, signing up, confirming an e-mail address, and
 * reading or changing an account.
 */
const account = mayHold({
  data: mayHold({
    id: anyId,
    attributes: mayHold({
      jwt: text,
      email: text,
      first_name: text,
      last_name: text,
      date_of_birth: instant,
      country_iso: text,
      sign_in_country_iso: text,
      avatar_image_url: text,
      background_image_url: text,
      balance: anyNumber,
      deposit_limit_weekly: anyNumber,
      status: text,
      status_changed_at: instant,
      suspended_at: instant,
      suspended_until: instant,
      gamstop_excluded: flag,
      has_free_play_access: flag,
      last_verification_check: instant,
      verification_statuses: verificationStatuses,
      verification_documents: v.array(verificationDocument),
      address,
      notification_activations: v.array(
        mayHold({
          application_uid: text,
          application_name: text,
          application_slug: text,
          application_hidden: flag,
          notifications_enabled: flag,
        }),
      ),
    }),
  }),
});

/** These calls may have `v` in their query, which gets around caches. */
const sessionCall = { query: exactly({ v: v.optional(text) }), reply: account };

const smallLetters = v.pipe(
  text,
  v.check((email) => email === email.toLowerCase(), 'an e-mail address goes out in small letters'),
);

/**
 * Gives plain fields to spread into a body, not a schema. The action is required and must be the
 * word of that very call, so a body with 'signup' fails for 'POST /sessions'. The token may be
 * missing, but not null.
 */
const captcha = (action: string) => ({ captcha_token_v3: v.optional(text), captcha_action_v3: v.literal(action) });

/**
 * Where `sessionCall` is spread, it has to come first, so that a later key can replace its reply:
 * a password reset request keeps the `v` parameter but answers with `nothing`. Calls without a
 * `query` take no parameters of their own, and calls without a `body` must send none, whereas
 * refreshing a session must send `{}`. The order of entries is free, because routes are sorted by
 * their number of colons: 'PUT /accounts/close' is tried before 'PUT /accounts/:id', whose pattern
 * would match it too.
 */
export const accountCalls: Contract = {
  'POST /sessions': {
    ...sessionCall,
    body: exactly({ user: exactly({ email: smallLetters, password: text }), ...captcha('login') }),
  },
  'POST /sessions/operator': {
    ...sessionCall,
    headers: v.looseObject({ 'x-operator-jwt': text }),
    body: exactly({ user: exactly({ email: v.nullish(smallLetters), password: v.nullish(text) }) }),
  },
  'POST /sessions/refresh': {
    ...sessionCall,
    headers: v.looseObject({ authorization: text }),
    body: exactly({}),
  },
  'POST /accounts': {
    ...sessionCall,
    body: exactly({
      user: exactly({
        email: smallLetters,
        password: text,
        first_name: text,
        last_name: text,
        date_of_birth: v.nullable(instant),
        marketing_consent: flag,
      }),
      ...captcha('signup'),
    }),
  },
  'POST /accounts/request_password_reset': {
    ...sessionCall,
    body: exactly({ email: smallLetters, ...captcha('forgot_password') }),
    reply: nothing,
  },
  'PUT /accounts/reset_password': {
    body: exactly({ user: exactly({ password: text, password_confirmation: text, reset_password_token: text }) }),
    reply: nothing,
  },
  'PUT /accounts/change_password': {
    body: exactly({ old_password: text, new_password: text, password_confirmation: text }),
    reply: nothing,
  },
  'POST /email_verifications': {
    body: exactly({ user: exactly({ email: text, password: text }), ...captcha('resend_email_verification') }),
    reply: nothing,
  },
  'GET /email_verifications': {
    query: exactly({ confirmation_token: text }),
    reply: account,
    refusal: mayHold({ error: mayHold({ confirmation_token: v.array(text) }) }),
  },
  'GET /accounts/:id': { reply: account },
  'PUT /accounts/:id': {
    body: exactly({ user: exactly({ first_name: text, last_name: text, date_of_birth: v.nullable(instant) }) }),
    reply: account,
  },
  'PUT /accounts/suspend': {
    /** `suspended_until` is in UTC, without a time zone. */
    body: exactly({
      user: exactly({ suspended_until: v.pipe(text, v.regex(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?$/)) }),
    }),
    reply: nothing,
  },
  'PUT /accounts/close': { reply: nothing },
};
