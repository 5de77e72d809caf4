// Opens the page that a tapped push message is about. If the app isn't open, it is opened with the message in its address instead.
import { fillTemplate, type Params } from '../foundation/navigation/address';
import { keepWaitingPage } from '../foundation/navigation/after-sign-in';
import { navigate } from '../foundation/navigation/navigation';
import { messageTarget } from '../foundation/navigation/redirects';
import { routes } from '../foundation/navigation/routes';
import { currentSession } from '../foundation/store/session';
import { refetchList } from '../foundation/store/use-store';

/** A message of an unknown kind is ignored. If the user has to sign in or be verified first, its page opens after that. */
async function openMessage(data: Params) {
  if (!messageTarget(data)) return;
  const { userId, needsVerification } = currentSession() ?? {};
  if (userId !== null && !needsVerification) {
    await navigate('push-message', { query: data });
    return void refetchList('competitions', null); // the message may be about a new season
  }
  keepWaitingPage({ address: fillTemplate(routes['push-message'].path, {}, data) }, { isForAllTabs: true });
}

/** Call this while the page loads: after that, a message without a listener is lost. */
export const followTappedMessages = () =>
  navigator.serviceWorker?.addEventListener('message', ({ data }) => {
    if (data?.pushMessage) void openMessage(data.pushMessage);
  });
