// Keeps errors that occur before the error reports have started.

const errors: unknown[] = [];
const keep = (event: ErrorEvent | PromiseRejectionEvent) =>
  void errors.push('reason' in event ? event.reason : event.error);

export function collectEarlyErrors() {
  addEventListener('error', keep);
  addEventListener('unhandledrejection', keep);
}

/** Returns the errors so far, and stops listening: from now on, the error reports do that. */
export function takeEarlyErrors(): unknown[] {
  removeEventListener('error', keep);
  removeEventListener('unhandledrejection', keep);
  return errors.splice(0);
}
