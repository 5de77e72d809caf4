// `openLink` opens a web page or a mail outside the app. If that fails, it shows a message.
import { currentLanguage, kitText } from '../../l10n';
import { openExternalLink } from '../../platform/external-link';
import { showSnackMessage } from './snacks';

export function openLink(...link: Parameters<typeof openExternalLink>) {
  try {
    openExternalLink(...link);
  } catch (error) {
    reportError(error);
    showSnackMessage(kitText(currentLanguage())('linkNotOpened'), 'failure');
  }
}
