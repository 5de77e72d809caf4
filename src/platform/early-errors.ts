// Keeps the errors of the first moments until there is something to report them with.

const errors: unknown[] = [];
const keep = (event: ErrorEvent | PromiseRejectionEvent) =>
  void errors.push('reason' in event ? event.reason : event.error);

export function gatherErrors() {
  addEventListener('error', keep);
  addEventListener('unhandledrejection', keep);
}

/** From now on, somebody else hears of them. */
export function takeEarlyErrors(): unknown[] {
  removeEventListener('error', keep);
  removeEventListener('unhandledrejection', keep);
  return errors.splice(0);
}
