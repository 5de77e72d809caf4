// Starts the app. The first page waits only for its texts and styles. Services start beside it or later, and the app runs without
// those that fail.
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { appSettings, languageSettings } from '../foundation/app-settings';
import { startNavigation } from '../foundation/navigation/back';
import { pinAddress } from '../foundation/navigation/navigation';
import { watchScroll } from '../foundation/navigation/scroll-position';
import { startFromLastSeen } from '../foundation/store/last-seen';
import { knownSession } from '../foundation/store/session';
import { firstAnswer } from '../foundation/store/worker-condition';
import { sendAttestation, startWorker } from '../foundation/store/worker-link';
import { prepareLanguage } from '../l10n';
import { startAttestation } from '../platform/attestation';
import { collectEarlyErrors } from '../platform/early-errors';
import { withRetries } from '../platform/with-retries';
import { App } from './app';
import { preloadPage } from './page-slot';
import { followTappedMessages } from './tapped-messages';

const SERVICES_DELAY_MS = 1000;
/** After this, the page is shown without styles. */
const STYLES_TIMEOUT_MS = 10_000;

const warnWithout = (what: string) => (error: unknown) => console.warn(`The app runs without ${what}`, error);

export async function startApp(root: HTMLElement) {
  collectEarlyErrors();
  startWorker();
  startAttestation(appSettings, sendAttestation).catch((error: unknown) => {
    sendAttestation(''); // so that no request waits for it any longer
    warnWithout('attestation')(error);
  });
  if (appSettings.isHosted) followHost().catch(warnWithout('a user'));
  if (!startFromLastSeen()) preloadForSignIn();
  startNavigation();
  followTappedMessages();
  watchScroll({ onUserAction: pinAddress });
  await Promise.all([prepareLanguage(languageSettings), stylesLoaded()]);
  createRoot(root).render(
    <StrictMode>
      <App />
    </StrictMode>,
  );
  void startServicesLater();
}

/** The sign-in page is needed once the worker has reported that no user is signed in, and the lobby after the sign-in. */
function preloadForSignIn() {
  preloadPage('authentication');
  void knownSession().then(() => preloadPage('lobby'));
}

/** Some browsers don't wait for the page's styles. If their request fails, the script in `index.html` repeats it. */
const stylesLoaded = async () => {
  const areStylesLoaded = () => getComputedStyle(document.documentElement).getPropertyValue('--color-text') !== '';
  for (const end = performance.now() + STYLES_TIMEOUT_MS; !areStylesLoaded() && performance.now() < end; )
    await new Promise((done) => setTimeout(done, 50));
};

const followHost = async () => (await import('./start-host')).followHost();

/** Waits for the first data: on a slow network, services would delay the first page. */
async function startServicesLater() {
  await firstAnswer;
  setTimeout(() => startServices().catch(warnWithout('services')), SERVICES_DELAY_MS);
}

async function startServices() {
  const { services } = await withRetries(() => import('./start-services'));
  for (const [name, start] of Object.entries(services)) start().catch(warnWithout(name));
}
