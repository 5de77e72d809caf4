// The errors of calls to the back ends. The worker sends them as plain records, from which the page creates them again.

export type FieldErrors = { readonly [field: string]: readonly string[] };

interface ErrorRecord {
  kind: string;
  code: number;
  message: string;
  errors?: FieldErrors;
  request?: string;
  isNotFound?: boolean;
  isBusy?: boolean;
}

/** Codes for failures that have none from a back end. */
export const failureCodes = { versionNoLongerServed: -1, noAnswer: -2, unknown: -3, notVerified: -4 } as const;

/** Codes for refusals that have none from the account service. */
export const accountFailures = {
  wrongPassword: -999996,
  failed: -999997,
  invalidToken: -999998,
  usedToken: -999999,
  pushTokenTaken: -997999,
  wrongDocumentType: -998992,
  refusedDocument: -998990,
} as const;

/** A call to a back end or to the worker failed. */
export class AdapterError extends Error {
  override name = 'AdapterError';
  readonly code: number;
  /** The back end's messages, by field. */
  readonly errors: FieldErrors;
  /** Verb, path without query and status of the request, for error reports. */
  request?: string;
  /** Whether the requested data doesn't exist. */
  isNotFound?: boolean;
  /** Whether the back end couldn't answer now, but may soon. */
  isBusy?: boolean;
  /** Whether the connection broke, in place of an answer or in the middle of it. */
  isCutOff?: boolean;
  constructor(code: number, message: string, errors: FieldErrors = {}) {
    super(message);
    this.code = code;
    this.errors = errors;
  }
  override toString() {
    return `AdapterError ${this.code} - ${this.message}`;
  }
}

/** The back end's own message about a failure. */
export const firstErrorMessage = (error: unknown): string | undefined =>
  error instanceof AdapterError ? Object.values(error.errors)[0]?.[0] : undefined;

/** No usable answer came: the call may have arrived or not. */
export const isUnanswered = (error: unknown) => error instanceof AdapterError && error.code === failureCodes.noAnswer;

/** A back end has refused the call: a retry would change nothing. */
export const isRefused = (error: unknown) =>
  error instanceof AdapterError && error.code > 0 && !error.isBusy && !isSignedOut(error);

/** The session has ended, which the app handles as a whole: callers show no message. */
export const isSignedOut = (error: unknown) => error instanceof AdapterError && error.code === 401;

/** The game needs a verified account, which this one isn't yet. */
export const isNotVerified = (error: unknown) =>
  error instanceof AdapterError && error.code === failureCodes.notVerified;

export const isNotFound = (error: unknown) => error instanceof AdapterError && error.isNotFound === true;

/** There are no live points, since teams can be changed again. After any other error, the next request may succeed. */
export const isNotLive = (error: unknown) =>
  error instanceof AdapterError &&
  Object.values(error.errors)
    .flat()
    .some((message) => message.includes('season is not locked'));

/** The account service refused a call; the messages belong to the fields of a form. */
export class RequestException extends Error {
  override name = 'RequestException';
  readonly code: number;
  readonly errors: FieldErrors;
  request?: string;
  isBusy?: boolean;
  constructor(code: number, errors: FieldErrors = {}) {
    super(`RequestException ${code}`);
    this.code = code;
    this.errors = errors;
  }
}

export function errorToRecord(error: unknown): ErrorRecord {
  if (error instanceof RequestException || error instanceof AdapterError) {
    const { name: kind, code, message, errors, request, isBusy } = error;
    const isNotFound = error instanceof AdapterError ? error.isNotFound : undefined;
    return { kind, code, message, errors, request, isNotFound, isBusy };
  }
  return {
    kind: 'AdapterError',
    code: failureCodes.unknown,
    message: error instanceof Error ? error.message : String(error),
  };
}

export function errorFromRecord(record: ErrorRecord): AdapterError | RequestException {
  const { kind, code, message, errors, request, isNotFound, isBusy } = record;
  if (kind === 'RequestException') return Object.assign(new RequestException(code, errors), { request, isBusy });
  return Object.assign(new AdapterError(code, message, errors), { request, isNotFound, isBusy });
}

export type { ErrorRecord };

/** For a `catch`: ignores that something doesn't exist, and rethrows other errors. */
export function allowNotFound(error: unknown) {
  if (!isNotFound(error)) throw error;
}
