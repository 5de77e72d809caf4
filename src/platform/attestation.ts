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
  let resolveFirstToken = (_: string) => {};
  const firstToken = new Promise<string>((resolve) => {
    resolveFirstToken = resolve;
  });
  let latestToken: string | undefined;
  if (!captchaKeyOf(settings)) latestToken = '';
  return {
    receive(token: string) {
      latestToken = token;
      resolveFirstToken(token);
    },
    async token(): Promise<string> {
      if (latestToken !== undefined) return latestToken;
      const timedOut = new Promise<string>((resolve) => setTimeout(resolve, TOKEN_TIMEOUT_MS, ''));
      latestToken = await Promise.race([firstToken, timedOut]);
      return latestToken;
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
