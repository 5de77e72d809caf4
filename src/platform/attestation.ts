// Proves to the back ends that a request comes from the genuine app. Only a page can get the token, but the worker sends it:
// `startAttestation` runs in the page and passes on each new token, `createAttestation` runs in the worker and holds it.
import type { AppSettings } from '../shared/settings';
import { cloudProject, openCloud } from './cloud';

const ENABLED_KEY = 'firebase.appCheck.isEnabled';
/** The first requests wait this long for a token, then are sent without one: the back end decides. */
const TOKEN_TIMEOUT_MS = 5000;

const captchaKeyOf = (settings: AppSettings) =>
  cloudProject(settings, ENABLED_KEY) && settings.find('firebase.appCheck.captchaKey', 'text');

export function createAttestation(settings: AppSettings) {
  let receive = (_: string) => {};
  const first = new Promise<string>((resolve) => {
    receive = resolve;
  });
  let latest: string | undefined;
  if (!captchaKeyOf(settings)) latest = '';
  return {
    receive(token: string) {
      latest = token;
      receive(token);
    },
    async token(): Promise<string> {
      if (latest !== undefined) return latest;
      const timedOut = new Promise<string>((resolve) => setTimeout(resolve, TOKEN_TIMEOUT_MS, ''));
      latest = await Promise.race([first, timedOut]);
      return latest;
    },
  };
}

export async function startAttestation(settings: AppSettings, onToken: (token: string) => void): Promise<void> {
  const project = cloudProject(settings, ENABLED_KEY);
  const key = captchaKeyOf(settings);
  if (!project || !key) return;
  const [app, { initializeAppCheck, onTokenChanged, ReCaptchaV3Provider }] = await Promise.all([
    openCloud(project),
    import('@firebase/app-check'),
  ]);
  const check = initializeAppCheck(app, { provider: new ReCaptchaV3Provider(key), isTokenAutoRefreshEnabled: true });
  onTokenChanged(
    check,
    ({ token }) => onToken(token),
    () => onToken(''),
  );
}
