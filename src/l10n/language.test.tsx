/*
 * Checks how the app picks, loads and shows its language, with a map in place of `localStorage`
 * and stubbed device languages. Loaded texts stay loaded from one test to the next, so each test
 * that needs a language not yet loaded uses a new one: Spanish first, then French, whose arrival
 * the test itself controls.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { beforeEach, expect, test, vi } from 'vitest';
import { loadLanguage } from './catalogues';
import { LanguageProvider, useLanguage, useText } from './language';
import { createLanguageStore, type LanguageSettings, pickLanguage, prepareLanguage } from './language-choice';

const settings: LanguageSettings = {
  enabled: true,
  default: 'en',
  cookieName: 'app:locale',
  languages: {
    de: { name: 'Deutsch' },
    en: { name: 'English', country: 'GB' },
    es: { name: 'Español' },
    fr: { name: 'Français' },
  },
};

const stored = new Map<string, string>();
/**
 * Hoisted, because `vi.mock` is moved above the file's other statements, and its factory reads
 * this. While `loading` is undefined, the French texts arrive without delay.
 */
const slowFrench = vi.hoisted(() => ({ loading: undefined as Promise<void> | undefined }));
vi.mock('./catalogues/fr', async (original) => {
  await slowFrench.loading;
  return original();
});

beforeEach(() => {
  stored.clear();
  vi.stubGlobal('navigator', { languages: ['en-US'] });
  vi.stubGlobal('localStorage', {
    getItem: (name: string) => stored.get(name) ?? null,
    setItem: (name: string, value: string) => stored.set(name, value),
  });
});

test("the stored choice comes before the device's languages, and those before the default", () => {
  // Japanese isn't offered, so the next tag counts, cut from "de-AT" to "de".
  expect(pickLanguage(settings, ['ja-JP', 'de-AT', 'es'])).toBe('de');
  expect(pickLanguage(settings, ['ja', 'it'])).toBe('en');
  expect(pickLanguage({ ...settings, default: 'xx' }, [])).toBe('en');
  stored.set('app:locale', 'es');
  expect(pickLanguage(settings, ['de'])).toBe('es');
  expect(pickLanguage({ ...settings, enabled: false }, ['de'])).toBe('en');
});

test("the language changes once its texts are loaded, and only the user's choice is stored", async () => {
  vi.stubGlobal('navigator', { languages: ['es-MX'] });
  const store = createLanguageStore(settings);
  // Spanish is picked but not loaded yet, so the store begins in English and follows by itself.
  expect(store.getState().language).toBe('en');
  await vi.waitFor(() => expect(store.getState().language).toBe('es'));
  // Following the device is no choice of the user, so nothing may be stored.
  expect(stored.size).toBe(0);
  await store.getState().setLanguage('de');
  expect(store.getState().language).toBe('de');
  expect(pickLanguage(settings)).toBe('de');
});

test("texts that arrive late don't delay the start, nor replace a later choice", async () => {
  let arrive = () => {};
  slowFrench.loading = new Promise((resolve) => {
    arrive = resolve;
  });
  stored.set('app:locale', 'fr');
  // The clock is faked before the call, so that its timeout of 2000 ms can be run out at once.
  vi.useFakeTimers();
  const start = prepareLanguage(settings);
  vi.advanceTimersByTime(2000);
  vi.useRealTimers();
  await start;
  const store = createLanguageStore(settings);
  expect(store.getState().language).toBe('en');
  await store.getState().setLanguage('de');
  // French was asked for first and arrives last: its turn is 1, the latest is 2, so it is dropped.
  arrive();
  await loadLanguage('fr');
  expect(store.getState().language).toBe('de');
  expect(pickLanguage(settings)).toBe('de');
});

function Screen() {
  const { locale, languages } = useLanguage();
  return [useText()('wildcard'), locale, languages.length].join(' ');
}

test('a screen reads its texts and its locale from the provider', async () => {
  // A static render shows only the store's first state, so Spanish must be loaded beforehand.
  await loadLanguage('es');
  const show = (changes: Partial<LanguageSettings>) =>
    renderToStaticMarkup(
      <LanguageProvider settings={{ ...settings, ...changes }}>
        <Screen />
      </LanguageProvider>,
    );
  expect(show({})).toBe('Wildcard en-GB 4');
  expect(show({ enabled: false, default: 'es' })).toBe('Comodín es 0');
});
