// Starts the app. The first page waits for nothing but the texts of its language: the cloud's services come beside it or after
// it, and a failure there is noted while the app goes on.
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { appSettings, languageSettings } from '../foundation/app-settings';
import { startNavigation } from '../foundation/back';
import { startFromLastSeen } from '../foundation/last-seen';
import { stayHere } from '../foundation/navigation';
import { watchScroll } from '../foundation/scroll-places';
import { knownSession } from '../foundation/session';
import { firstAnswer } from '../foundation/worker-condition';
import { sendAttestation, startWorker } from '../foundation/worker-link';
import { prepareLanguage } from '../l10n';
import { startAttestation } from '../platform/attestation';
import { gatherErrors } from '../platform/early-errors';
import { tryAgain } from '../platform/try-again';
import { App } from './app';
import { preparePage } from './page-slot';
import { followTappedMessages } from './tapped-messages';

const AFTER_FIRST_PAGE_MS = 1000;
/** Bare text is better than nothing. */
const PATIENCE_FOR_STYLES = 10_000;

const goOnWithout = (what: string) => (error: unknown) => console.warn(`The app runs without ${what}`, error);

export async function startApp(root: HTMLElement) {
  gatherErrors();
  startWorker();
  startAttestation(appSettings, sendAttestation).catch((error: unknown) => {
    sendAttestation(''); // so that no request waits for it any longer
    goOnWithout('attestation')(error);
  });
  if (appSettings.isOptionEnabled('isNetworkApp')) followHost().catch(goOnWithout('a user'));
  if (!startFromLastSeen()) prepareForNewcomer();
  startNavigation();
  followTappedMessages();
  watchScroll(stayHere);
  await Promise.all([prepareLanguage(languageSettings), styled()]);
  createRoot(root).render(
    <StrictMode>
      <App />
    </StrictMode>,
  );
  void startServicesLater();
}

/** They need the log-in page as soon as the worker speaks, and the lobby once they have typed. */
function prepareForNewcomer() {
  preparePage('authentication');
  void knownSession().then(() => preparePage('lobby'));
}

/** Some browsers don't wait for the page's styles, and a request for them that has broken off is made again. */
const styled = async () => {
  const isThere = () => getComputedStyle(document.documentElement).getPropertyValue('--color-text') !== '';
  for (const end = performance.now() + PATIENCE_FOR_STYLES; !isThere() && performance.now() < end; )
    await new Promise((done) => setTimeout(done, 50));
};

const followHost = async () => (await import('./start-host')).followHost();

/** On a slow network, the first page needs all of it. */
async function startServicesLater() {
  await firstAnswer;
  setTimeout(() => startServices().catch(goOnWithout('services')), AFTER_FIRST_PAGE_MS);
}

async function startServices() {
  const { services } = await tryAgain(() => import('./start-services'));
  for (const [name, start] of Object.entries(services)) start().catch(goOnWithout(name));
}
