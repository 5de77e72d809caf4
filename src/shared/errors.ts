// What a call to a back end can fail with. Errors cross from the worker as plain records and become classes again.

export type FieldErrors = { readonly [field: string]: readonly string[] };

interface ErrorRecord {
  kind: string;
  code: number;
  message: string;
  errors?: FieldErrors;
  details?: unknown;
}

/** The codes of failures that no back end words. */
export const failureCodes = { versionNoLongerServed: -1, noAnswer: -2, unknown: -3 } as const;

/** A back end refused a call, or could not be reached. */
export class AdapterError extends Error {
  override name = 'AdapterError';
  readonly code: number;
  constructor(code: number, message: string) {
    super(message);
    this.code = code;
  }
  override toString() {
    return `AdapterError ${this.code} - ${this.message}`;
  }
}

/** The account service refused a form; the messages belong to its fields. */
export class RequestException extends Error {
  override name = 'RequestException';
  readonly code: number;
  readonly errors: FieldErrors;
  constructor(code: number, errors: FieldErrors = {}) {
    super(`RequestException ${code}`);
    this.code = code;
    this.errors = errors;
  }
}

export function errorToRecord(error: unknown): ErrorRecord {
  if (error instanceof RequestException)
    return { kind: error.name, code: error.code, message: '', errors: error.errors };
  if (error instanceof AdapterError) return { kind: error.name, code: error.code, message: error.message };
  return {
    kind: 'AdapterError',
    code: failureCodes.unknown,
    message: error instanceof Error ? error.message : String(error),
  };
}

export function errorFromRecord(record: ErrorRecord): AdapterError | RequestException {
  if (record.kind === 'RequestException') return new RequestException(record.code, record.errors);
  return new AdapterError(record.code, record.message);
}

export type { ErrorRecord };
