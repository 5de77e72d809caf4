// Which language the app speaks: the user's stored choice, else the device's, else the default.
import { createStore } from 'zustand/vanilla';
import { forAllTabs } from '../platform/storage';
import { isLanguage, isLoaded, type Language, loadLanguage } from './catalogues';

export type LanguageSettings = {
  /** If false, all users get the default language, and no choice. */
  enabled: boolean;
  default: string;
  /** The name in `localStorage` under which the user's choice is kept. */
  cookieName: string;
  /** The offered languages by their code, in the order in which they are offered. */
  languages: Record<string, { name: string; country?: string }>;
};

export type OfferedLanguage = {
  code: Language;
  /** In the language itself: "Deutsch". */
  name: string;
  /** For React Aria's controls: "en-GB". */
  locale: string;
};

export type LanguageState = {
  language: Language;
  /** Resolves once the language has changed. Rejects, and changes nothing, if its texts can't be fetched. */
  setLanguage: (language: Language) => Promise<void>;
};

export const offeredLanguages = ({ languages }: LanguageSettings): OfferedLanguage[] =>
  Object.entries(languages).flatMap(([code, { name, country }]) =>
    isLanguage(code) ? [{ code, name, locale: country ? `${code}-${country}` : code }] : [],
  );

export function pickLanguage(settings: LanguageSettings, deviceLanguages = navigator.languages): Language {
  const offered = offeredLanguages(settings).map(({ code }) => code);
  const preferredTags = settings.enabled
    ? [forAllTabs.findText(settings.cookieName), ...deviceLanguages, settings.default]
    : [settings.default];
  const codes = preferredTags.map((tag) => tag?.split('-')[0]?.toLowerCase());
  return codes.flatMap((code) => offered.filter((language) => language === code))[0] ?? 'en';
}

/** In milliseconds. If the texts take longer, the app starts in English, and changes once they are loaded. */
const TEXTS_TIMEOUT_MS = 2000;

/** Fetches the texts of the first page. The app's start waits for them, so that English doesn't flash up. */
export const prepareLanguage = (settings: LanguageSettings) =>
  Promise.race([
    loadLanguage(pickLanguage(settings)).catch(warn),
    new Promise<void>((resolve) => setTimeout(resolve, TEXTS_TIMEOUT_MS)),
  ]);

/** Holds the language of the app. It changes only once the new texts are loaded, so that no page is blank or half changed. */
export function createLanguageStore(settings: LanguageSettings) {
  const picked = pickLanguage(settings);
  let latest = 0;
  const show = async (language: Language, isChoice: boolean) => {
    const turn = ++latest;
    await loadLanguage(language);
    if (turn !== latest) return;
    if (isChoice) forAllTabs.keepText(settings.cookieName, language);
    store.setState({ language });
  };
  const store = createStore<LanguageState>(() => ({
    language: isLoaded(picked) ? picked : 'en',
    setLanguage: (language) => show(language, true),
  }));
  const follow = () => show(pickLanguage(settings), false).catch(warn);
  if (!isLoaded(picked)) void follow();
  globalThis.addEventListener?.('storage', ({ key }) => key === settings.cookieName && void follow()); // chosen in another tab
  return store;
}

const warn = (error: unknown) => console.warn('The texts of the chosen language could not be loaded', error);
