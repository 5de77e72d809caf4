// Opens what a push message is about that was tapped while the app is open. A new page has it in its address instead.
import { fillTemplate, type Params } from '../foundation/address';
import { keepVisit } from '../foundation/interrupted-visit';
import { keepInvitation } from '../foundation/invitation';
import { navigate } from '../foundation/navigation';
import { messageTarget } from '../foundation/redirects';
import { routes } from '../foundation/routes';
import { currentSession } from '../foundation/session';
import { readAgain } from '../foundation/use-store';

/** One that is about nothing known leaves users where they are. Who has to log in or to be verified first finds it after that. */
async function openMessage(data: Params) {
  if (!messageTarget(data)) return;
  const { userId, needsVerification } = currentSession() ?? {};
  if (userId !== null && !needsVerification) {
    await navigate('push-message', { query: data });
    return void readAgain('competitions', null); // it may be the first to tell of a new season
  }
  keepInvitation(fillTemplate(routes['push-message'].path, {}, data));
  keepVisit(undefined); // where a back end has ended the session is no longer what the user wants to see first
}

/** To be called while the page loads: a tap that nobody hears is lost. */
export const followTappedMessages = () =>
  navigator.serviceWorker?.addEventListener('message', ({ data }) => {
    if (data?.pushMessage) void openMessage(data.pushMessage);
  });
