// Services that the app starts after its first page, all at once.
import { appSettings } from '../foundation/app-settings';
import { setRemoteValues } from '../foundation/remote-settings';
import { operate } from '../foundation/store/use-store';
import { forgetWorkOfOthers } from '../foundation/unsaved-work';
import { loadLaterTexts } from '../l10n';
import { startAnalytics } from '../platform/analytics';
import { startErrorReports } from '../platform/error-reports';
import { keepForOffline } from '../platform/offline';
import { fetchRemoteValues } from '../platform/remote-values';
import { loadLaterIcons } from '../ui/kit/icon';
import { loadOverlays } from '../ui/kit/overlay-host';
import { startPush } from './start-push';

/**
 * Each key is the name that the console warning gives when its service fails. `startServices`
 * calls the functions in this order without waiting for any of them, so no entry can rely on an
 * earlier one being ready. An entry has to report failure by rejecting: if it threw before
 * returning its promise, the loop would end and later entries wouldn't start.
 */
export const services: Record<string, () => Promise<void>> = {
  'error reports': () => startErrorReports(appSettings),
  'remote settings': async () => setRemoteValues(await fetchRemoteValues(appSettings)),
  analytics: () => startAnalytics(appSettings),
  'push messages': startPush,
  overlays: loadOverlays,
  texts: loadLaterTexts,
  icons: loadLaterIcons,
  operations: () => operate('prepareOperations', null),
  'offline use': keepForOffline,
  'unsaved work': forgetWorkOfOthers,
};
