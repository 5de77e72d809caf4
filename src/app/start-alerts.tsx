// Tells the user what they must know whatever the page shows: that the app is too old, or that they have been signed out.
import { useEffect, useRef } from 'react';
import { appSettings } from '../foundation/app-settings';
import { wasSignedIn } from '../foundation/last-seen';
import { knownSession, onSessionChange } from '../foundation/session';
import { readNote } from '../foundation/session-note';
import { operate } from '../foundation/use-store';
import { onAlert } from '../foundation/worker-link';
import { type KitText, useKitText } from '../l10n';
import { logEvent } from '../platform/analytics';
import { openExternalLink } from '../platform/external-link';
import { loadNewVersion } from '../platform/new-version';
import { failureCodes } from '../shared/errors';
import { showSnackMessage } from '../ui/kit/snacks';

const STORE_PAGE = 'https://play.google.com/store/apps/details?id=';

const isHosted = appSettings.isOptionEnabled('isNetworkApp');

let isShown = false;

/** One that was installed from the store brings its page along. Android marks the browser inside it. */
const isAndroidApp = /; wv\)/.test(navigator.userAgent);

/** Any other page gets its new version from its host, if there is one. However many calls find it out at once, the user is told once. */
async function showForcedUpdate(t: KitText) {
  if (isShown) return;
  isShown = true;
  if (await loadNewVersion()) return; // nobody reads of this one any more
  try {
    const { showInfoDialog } = await import('../ui/kit/confirm-dialog');
    const about = { title: t('updateRequired'), outlivesPage: true };
    if (!isAndroidApp) return void (await showInfoDialog({ ...about, message: t('noUpdateYet') }));
    await showInfoDialog({ ...about, message: t('updateRequiredMessage'), closeLabel: t('goToPlayStore') });
    openExternalLink(`${STORE_PAGE}${encodeURIComponent(appSettings.get('store.android', 'text'))}`);
  } finally {
    isShown = false;
  }
}

/** Some browsers, and private windows, let the app keep nothing: whoever logs in there should know. */
async function warnIfNotPersistent(t: KitText) {
  if (!(await operate('isStoragePersistent', null))) showSnackMessage(t('sessionNotKept'));
}

/** Who hasn't logged out and finds the log-in page reads why, once. */
function useSessionEndedMessage(t: KitText) {
  const wasShown = useRef(isHosted);
  useEffect(() => {
    void knownSession().then(({ userId, isEnded }) => {
      const isExpected = !userId && isEnded && (readNote()?.userId ?? wasSignedIn());
      if (isExpected && !wasShown.current) showSnackMessage(t('sessionEnded'), 'failure');
      wasShown.current = true;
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
      onSessionChange((session, earlier) => {
        if (isHosted) return; // the host signs its user in again
        if (earlier && !earlier.userId && session?.userId) void warnIfNotPersistent(t);
        if (!earlier?.userId || session?.userId) return;
        if (!session?.isFromElsewhere) logEvent('logout');
        if (session?.isEnded) showSnackMessage(t('sessionEnded'), 'failure');
      }),
    [t],
  );
  return null;
}
