// Messages that may appear over any page: the app is too old, the session has ended, or it won't be kept.
import { useEffect, useRef } from 'react';
import { appSettings } from '../foundation/app-settings';
import { wasSignedIn } from '../foundation/store/last-seen';
import { knownSession, onSessionChange } from '../foundation/store/session';
import { readSessionNote } from '../foundation/store/session-note';
import { operate } from '../foundation/store/use-store';
import { onAlert } from '../foundation/store/worker-link';
import { type KitText, useKitText } from '../l10n';
import { logEvent } from '../platform/analytics';
import { openExternalLink } from '../platform/external-link';
import { loadNewVersion } from '../platform/new-version';
import { failureCodes } from '../shared/errors';
import { showSnackMessage } from '../ui/kit/snacks';

const STORE_PAGE = 'https://play.google.com/store/apps/details?id=';

let isForcingUpdate = false;

/** The app from the store contains its files, so only the store can update it. Android marks its browser with "wv". */
const isAndroidApp = /; wv\)/.test(navigator.userAgent);

/** Loads the new version if the server has one, else shows a dialog: only one at a time, as many requests may report this. */
async function showForcedUpdate(t: KitText) {
  if (isForcingUpdate) return;
  isForcingUpdate = true;
  if (await loadNewVersion()) return; // the page is about to reload
  try {
    const { showInfoDialog } = await import('../ui/kit/confirm-dialog');
    const dialogOptions = { title: t('updateRequired'), outlivesPage: true };
    if (!isAndroidApp) return void (await showInfoDialog({ ...dialogOptions, message: t('noUpdateYet') }));
    await showInfoDialog({ ...dialogOptions, message: t('updateRequiredMessage'), closeLabel: t('goToPlayStore') });
    openExternalLink(`${STORE_PAGE}${encodeURIComponent(appSettings.get('store.android', 'text'))}`);
  } finally {
    isForcingUpdate = false;
  }
}

/** Some browsers, and private windows, store nothing: the user will have to sign in again next time. */
async function warnIfNotPersistent(t: KitText) {
  if (!(await operate('isStoragePersistent', null))) showSnackMessage(t('sessionNotKept'));
}

/** If the session has ended since the last visit, tells the user once why the sign-in page is shown. */
function useSessionEndedMessage(t: KitText) {
  const wasChecked = useRef(appSettings.isHosted);
  useEffect(() => {
    void knownSession().then(({ userId, isEnded }) => {
      const hasEndedSinceLastVisit = !userId && isEnded && (readSessionNote()?.userId ?? wasSignedIn());
      if (hasEndedSinceLastVisit && !wasChecked.current) showSnackMessage(t('sessionEnded'), 'failure');
      wasChecked.current = true;
    });
  }, [t]);
}

export function StartAlerts() {
  const t = useKitText();
  useSessionEndedMessage(t);
  useEffect(
    () =>
      onAlert(({ code }) => {
        if (code === failureCodes.versionNoLongerServed) void showForcedUpdate(t);
      }),
    [t],
  );
  useEffect(
    () =>
      onSessionChange((session, previousSession) => {
        if (appSettings.isHosted) return; // the host signs its user in again
        if (previousSession && !previousSession.userId && session?.userId) void warnIfNotPersistent(t);
        if (!previousSession?.userId || session?.userId) return;
        if (!session?.wasChangedElsewhere) logEvent('logout');
        if (session?.isEnded) showSnackMessage(t('sessionEnded'), 'failure');
      }),
    [t],
  );
  return null;
}
