// `showNotSaved` shows why something wasn't saved.
import type { KitText } from '../../l10n';
import { AdapterError, firstErrorMessage, isSignedOut, RequestException } from '../../shared/errors';
import { showSnackMessage } from './snacks';

/** `name` says what it was, if its control may be out of sight by then. */
export function showNotSaved(error: unknown, kit: KitText, name?: string) {
  if (!(error instanceof AdapterError || error instanceof RequestException)) reportError(error);
  if (isSignedOut(error)) return; // the sign-in page says so
  const reason = firstErrorMessage(error) || kit('notSaved');
  showSnackMessage(name ? `${name}: ${reason}` : reason, 'failure');
}
