// The built-in settings. Those that differ between builds come from environment variables, which .env.example and .env.sandbox describe.
import { AppSettings, deepMergeMaps, type SettingsMap } from './settings';

/**
 * The lowest layer of the settings, which holds what is the same in every build. Some groups are
 * only half filled here: `api` has its header and version, while its host comes from `overrides`,
 * so the layers must be merged key by key, not replaced group by group. The default of
 * `holdingScreen` is JSON text, not an object.
 */
const base: SettingsMap = {
  id: 'motorsport',
  uuid: null,
  name: 'Motorsport Halvix™',
  shortName: 'ZQT',
  hashtag: '#ZQT',
  path: 'app',
  urlStrategy: 'hash',
  maintenance: false,
  l10n: {
    enabled: false,
    default: 'en',
    languages: {
      de: { name: 'Deutsch' },
      en: { name: 'English', country: 'GB' },
      es: { name: 'Español' },
      fr: { name: 'Français' },
      it: { name: 'Italiano' },
    },
    cookieName: 'app:locale',
  },
  api: { auth: { header: 'X-AUTH-TOKEN', mode: 'header' }, version: 3 },
  auth: { driver: 'tessary' },
  tessary: { embedded: true, enabled: true, verificationRequired: false, api: { namespace: 'api/v1' } },
  sentry: { isEnabled: true, tracesSampleRate: 0.1 },
  firebase: {
    appCheck: { isEnabled: true },
    cloudMessaging: { isEnabled: true },
    remoteConfig: {
      isEnabled: true,
      fetchTimeout: 20,
      minimumFetchInterval: 30,
      defaults: { holdingScreen: JSON.stringify({ isEnabled: false }) },
    },
  },
  analytics: { enabled: true },
  advertising: {
    isEnabled: true,
    adMob: {
      mapping: {
        application: [
          { viewport: [1920, 0], size: [300, 250] },
          { viewport: [728, 0], size: [728, 90] },
          { viewport: [468, 0], size: [468, 60] },
          { viewport: [0, 900], size: [320, 100] },
          { viewport: [0, 0], size: [320, 50] },
        ],
      },
    },
  },
  options: {
    bannedCountries: [],
    geoRestriction: false,
    defaultRouteName: 'index-lobby',
    isFree: true,
    isHalvix: true,
    isMultiCompetition: true,
    isPoweredBy: true,
    isWhiteLabel: false,
    protectedData: true,
    signUpOptIn: false,
    // The app reads `free`, `multiCompetition` and `poweredBy`, not their namesakes above.
    free: true,
    multiCompetition: true,
    poweredBy: false,
    whiteLabel: false,
  },
  polling: { live: 3000 },
  announcement: {
    isEnabled: false,
    custom: false,
    id: null,
    type: 'default',
    image: false,
    header: false,
    title: null,
    message: null,
    actionType: null,
    actionData: null,
    constraints: { route: null },
    data: null,
  },
  password: { enabled: false, value: '', cookieName: 'basic-auth-token' },
  games: {
    contest: { fantasy: false, predictor: false, 'select or': false, 'pick-em': false },
    league: { fantasy: true, predictor: true, selector: true, 'pick-em': true },
  },
};

/**
 * Builds the list anew from the variables, in the order given here. A network without an address
 * keeps its entry, with `url` undefined, so whoever shows the list has to expect that. The icons
 * are characters from Unicode's private use area, which show as intended only in a font that
 * defines them.
 */
const social = (env: Environment) =>
  [
    ['Discord', '\ue0d5', env.VITE_DISCORD_URL],
    ['Instagram', '\ue0d7', env.VITE_INSTAGRAM_URL],
    ['X', '\ue278', env.VITE_X_URL],
    ['Reddit', '\ue0d8', env.VITE_REDDIT_URL],
    ['Facebook', '\ue0d6', env.VITE_FACEBOOK_URL],
  ].map(([label, icon, url]) => ({ url, label, icon }));

/** The environment variables of a build. A missing one leaves its setting as it is. */
export type Environment = { readonly [name: `VITE_${string}`]: string | undefined };

/**
 * Reads a variable that holds a whole group of settings. A missing or empty one gives an empty
 * map, which adds nothing when merged. Text that isn't valid JSON throws, and `loadSettings` then
 * fails as a whole. The cast checks nothing about the shape.
 */
const json = (text: string | undefined): SettingsMap => (text ? (JSON.parse(text) as SettingsMap) : {});

/** Adds the app's own origin to a path such as "/site", since links to it are shared. An empty address becomes undefined. */
const site = (address: string | undefined) =>
  address?.startsWith('/') ? `${globalThis.location?.origin ?? ''}${address}` : address || undefined;

/**
 * Places each variable at its path in the settings. Some fill more than one: the site's address
 * serves as `url` and `website`, and the app package as the store id for both Android and web.
 * Only addresses that pass through `site` may be paths; without a `location`, as outside a
 * browser, such a path stays without an origin. Hosts and the other values are taken as they are.
 */
const overrides = (env: Environment): SettingsMap => ({
  uuid: env.VITE_APP_UID,
  url: site(env.VITE_SITE_URL),
  website: site(env.VITE_SITE_URL),
  shareUrl: site(env.VITE_SHARE_URL),
  store: { ios: env.VITE_IOS_STORE_ID, android: env.VITE_APP_PACKAGE, web: env.VITE_APP_PACKAGE },
  social: social(env),
  api: { host: env.VITE_API_HOST },
  tessary: { url: site(env.VITE_ACCOUNT_URL), email: env.VITE_ACCOUNT_EMAIL, api: { host: env.VITE_ACCOUNT_API_HOST } },
  sentry: { dsn: env.VITE_SENTRY_DSN },
  firebase: {
    project: json(env.VITE_FIREBASE),
    appCheck: { captchaKey: env.VITE_CAPTCHA_KEY },
    cloudMessaging: { vapidKey: env.VITE_VAPID_KEY, url: env.VITE_PUSH_URL },
    remoteConfig: { url: env.VITE_REMOTE_SETTINGS_URL },
  },
  advertising: { adMob: { slots: { application: { android: env.VITE_ANDROID_BANNER, ios: env.VITE_IOS_BANNER } } } },
  options: { reportEmail: env.VITE_REPORT_EMAIL, protectedDataKey: env.VITE_PROTECTED_DATA_KEY },
  clock: { url: env.VITE_CLOCK_URL },
});

/**
 * Goes from the general to the specific: built-in values, then single variables, then the JSON in
 * `VITE_SETTINGS`. The last one can also reach settings that have no variable of their own:
 * `{"polling":{"live":5000}}` is meant for the 3000 above.
 */
const environmentSettings = (env: Environment): SettingsMap =>
  deepMergeMaps(deepMergeMaps(base, overrides(env)), json(env.VITE_SETTINGS));

/**
 * Uses the variables of the Vite build unless the caller passes others. Each call reads them again
 * and creates a new `AppSettings`. The fallbacks apply only to missing variables, not to empty
 * ones, and the build number stays a string.
 */
export const loadSettings = (env: Environment = import.meta.env as Environment) =>
  new AppSettings(environmentSettings(env), {
    version: env.VITE_APP_VERSION ?? '0.0.0',
    buildNumber: env.VITE_APP_BUILD ?? '0',
  });
