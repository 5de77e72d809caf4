// Turns refusals of the account service into errors with messages for the fields of a form.
import { isObject, type JsonObject, jsonToString, objectOf, objectsOf } from '../../models/json';
import { AdapterError, accountFailures, type FieldErrors, failureCodes, RequestException } from '../../shared/errors';
import { codeOf, type ErrorReader, isOnlyError } from '../remote';

/**
 * Accepts a single message, a list or nothing: "a" gives ["a"], ["a", 5] gives ["a", "5"], and
 * null or undefined gives [].
 */
export const messagesOf = (value: unknown): string[] => [value ?? []].flat().map(String);

/** Lists of messages by field. */
export const fieldErrorsOf = (value: unknown): FieldErrors =>
  Object.fromEntries(Object.entries(objectOf(value)).map(([field, messages]) => [field, messagesOf(messages)]));

/** For a call whose refusals no form can show. */
export const unknownError =
  (name: string): ErrorReader =>
  () =>
    new AdapterError(
      failureCodes.unknown,
      `Implements deserializeError method in your ${name} endpoint to extract errors.`,
    );

const TOO_MANY_REQUESTS = 429;

/** A server that fails or is busy has no messages about the form. */
export const withServerErrors =
  (read: ErrorReader): ErrorReader =>
  (body, status) =>
    status < 500 && status !== TOO_MANY_REQUESTS
      ? read(body, status)
      : new AdapterError(status, 'The account service failed');

/**
 * Gives the same error for each refusal that isn't a server error, without reading the body.
 */
export const constantError = (code: number, errors?: FieldErrors) =>
  withServerErrors(() => new RequestException(code, errors));

/**
 * Undefined means neither closed nor suspended, so that callers can try other forms of refusal.
 * For a suspension the list has three places: the word, the start and the end. A missing time
 * becomes an empty text, so that the end stays third.
 */
const statusErrors = ({ status, suspended_at, suspended_until }: JsonObject): FieldErrors | undefined => {
  if (status === 'closed') return { status: ['closed'] };
  if (status !== 'suspended' && !suspended_at) return undefined;
  return { status: ['suspended', ...[suspended_at, suspended_until].map((time) => jsonToString(time) ?? '')] };
};

/**
 * A text in `message` is shown at the email field. Otherwise the first error is about the token,
 * and its details go to `jwt`.
 */
const signInErrors = ({ message, errors }: JsonObject): FieldErrors | undefined => {
  if (typeof message === 'string') return { email: [message] };
  const [first] = objectsOf(errors);
  return first && { jwt: messagesOf(first.detail) };
};

/**
 * Errors inside `data.attributes` come before those at the top level, which are used only if the
 * inner ones are undefined.
 */
function attributeErrors({ data, errors: topLevelErrors }: JsonObject): FieldErrors | undefined {
  const { errors = topLevelErrors } = objectOf(objectOf(data).attributes);
  if (!isObject(errors)) return undefined;
  const { date_of_birth, ...rest } = fieldErrorsOf(errors);
  // Messages under `base` belong to no field, so they are shown at `email` too, unless that field
  // has its own, which the later spread puts in their place.
  return {
    ...(rest.base && { email: rest.base }),
    ...rest,
    ...(date_of_birth && { born_at: date_of_birth }),
  };
}

/** The messages of a refused sign-in, sign-up or recovery, by the fields of their forms. */
function accountErrorFields(body: JsonObject, status: number, isSignIn: boolean): FieldErrors {
  // Here the code of the exception says enough.
  if (status === 404 || 'error_code' in body) return {};
  // The order matters: a closed or suspended account is reported as such even if the body also has
  // a message.
  const errors = statusErrors(body) ?? (isSignIn ? signInErrors(body) : undefined) ?? attributeErrors(body);
  if (errors) return errors;
  const messages = messagesOf(objectsOf(body.errors)[0]?.title ?? body.error);
  return messages.length ? { data: messages } : {};
}

export const sessionError =
  (isSignIn = false): ErrorReader =>
  (body, status) => {
    // A code in the body beats the HTTP status. A body with nothing but an error counts as 404,
    // for which `accountErrorFields` gives no messages.
    const code = codeOf(body) ?? (isOnlyError(body) ? 404 : status);
    return new RequestException(code, accountErrorFields(body, code, isSignIn));
  };

/**
 * The account's state is checked first, because it explains a refusal better than the token does,
 * even with a 401 or 403.
 */
export const confirmationTokenError = withServerErrors((body, status) => {
  const accountStatus = statusErrors(body);
  if (accountStatus) return new RequestException(status, accountStatus);
  if (status === 401 || status === 403) return new AdapterError(status, 'The link was not looked at');
  const isInvalid = messagesOf(objectOf(body.error).confirmation_token)[0] === 'is invalid';
  // Any refusal whose first message isn't exactly "is invalid" counts as a used token, also one
  // without messages.
  return new RequestException(isInvalid ? accountFailures.invalidToken : accountFailures.usedToken);
});
