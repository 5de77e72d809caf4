// The texts of the app, of its account module and of the design kit. The English ones of the first pages are there from the start, the
// others load later, and other languages when they are chosen. Where a language lacks a text, it has the English one.
import { createStore } from 'zustand/vanilla';
import { noteEnglish } from '../english-sentences';
import { firstAccountTexts, firstTexts } from './first-texts';
import { kitTexts } from './kit-texts';
import type * as Later from './later-texts';
import { formatMessage, type Message, type Placeholders, type Value } from './message';

const english = {
  app: { ...firstTexts } as typeof firstTexts & typeof Later.app,
  account: { ...firstAccountTexts } as typeof firstAccountTexts & typeof Later.account,
  kit: kitTexts,
};

type Catalogues = typeof english;
type CatalogueName = keyof Catalogues;
/** What the file of a language exports. It may lack catalogues and texts. */
export type Translations = { [C in CatalogueName]?: Partial<Record<keyof Catalogues[C], Message>> };

type Values<M> = [Placeholders<M>] extends [never] ? [] : [values: Record<Placeholders<M>, Value>];
type Lookup<Texts> = <Key extends keyof Texts & string>(key: Key, ...values: Values<Texts[Key]>) => string;
/** The keys of texts without placeholders, for tables of labels. */
type PlainKey<Texts> = { [Key in keyof Texts]: [Placeholders<Texts[Key]>] extends [never] ? Key : never }[keyof Texts];

export type AppText = Lookup<Catalogues['app']>;
export type AccountText = Lookup<Catalogues['account']>;
export type KitText = Lookup<Catalogues['kit']>;
export type AppTextKey = PlainKey<Catalogues['app']>;
export type AccountTextKey = PlainKey<Catalogues['account']>;
export type KitTextKey = PlainKey<Catalogues['kit']>;

const loaders = {
  de: () => import('./de'),
  es: () => import('./es'),
  fr: () => import('./fr'),
  it: () => import('./it'),
} satisfies Record<string, () => Promise<Translations>>;

export type Language = 'en' | keyof typeof loaders;

export const isLanguage = (code: string): code is Language => code === 'en' || Object.hasOwn(loaders, code);

const loaded = new Map<Language, Translations>([['en', english]]);

export const isLoaded = (language: Language) => loaded.has(language);

/** Loads a language's texts, once. Until then, its lookups return the English ones. */
export async function loadLanguage(language: Language): Promise<void> {
  if (language === 'en' || loaded.has(language)) return;
  loaded.set(language, await loaders[language]());
}

/** Whether the English texts of the later pages are loaded. */
export const laterTexts = createStore(() => ({ areLoaded: false }));

export async function loadLaterTexts(): Promise<void> {
  if (laterTexts.getState().areLoaded) return;
  const { app, account } = await import('./later-texts');
  Object.assign(english.app, app);
  Object.assign(english.account, account);
  laterTexts.setState({ areLoaded: true });
}

function lookupOf<C extends CatalogueName>(catalogue: C) {
  const lookups = new Map<Language, Lookup<Catalogues[C]>>();
  laterTexts.subscribe(() => lookups.clear()); // a new lookup updates what components have memoized by the old one
  return (language: Language): Lookup<Catalogues[C]> => {
    const known = lookups.get(language);
    if (known) return known;
    const lookup: Lookup<Catalogues[C]> = (key, ...[values]) => {
      const texts: Partial<Record<typeof key, Message>> = loaded.get(language)?.[catalogue] ?? {};
      const message = texts[key] ?? (english[catalogue][key] as Message | undefined);
      if (message === undefined) void loadLaterTexts().catch(() => undefined);
      const text = formatMessage(message ?? '', values ?? {}, language);
      if (texts[key] === undefined) noteEnglish(text);
      return text;
    };
    lookups.set(language, lookup);
    return lookup;
  };
}

/** For code outside React: `appText('de')('wildcard')`. Returns the same function until more English texts are loaded. */
export const appText = lookupOf('app');
export const accountText = lookupOf('account');
export const kitText = lookupOf('kit');

// In development and in Node tests, all English texts are there from the start.
if (import.meta.env.DEV) await loadLaterTexts();
