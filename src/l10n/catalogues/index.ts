// The three catalogues of texts: the app's, the account module's and the design kit's. English is there from the start, but
// for what only later screens say. The other languages are loaded when they are chosen, and read English where they lack a text.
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
/** What a language's file may hold: some texts of some catalogues. */
export type Translations = { [C in CatalogueName]?: Partial<Record<keyof Catalogues[C], Message>> };

type Values<M> = [Placeholders<M>] extends [never] ? [] : [values: Record<Placeholders<M>, Value>];
type Lookup<Texts> = <Key extends keyof Texts & string>(key: Key, ...values: Values<Texts[Key]>) => string;
/** The keys that need no values: what a table of labels holds. */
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

/** Fetches a language's texts, once. Until it has resolved, the language reads English. */
export async function loadLanguage(language: Language): Promise<void> {
  if (language === 'en' || loaded.has(language)) return;
  loaded.set(language, await loaders[language]());
}

/** Tells when the texts of the later screens have come. */
export const laterTexts = createStore(() => ({ areLoaded: false }));

export async function loadLaterTexts(): Promise<void> {
  if (laterTexts.getState().areLoaded) return;
  const { app, account } = await import('./later-texts');
  Object.assign(english.app, app);
  Object.assign(english.account, account);
  laterTexts.setState({ areLoaded: true });
}

function lookupOf<C extends CatalogueName>(catalogue: C) {
  const made = new Map<Language, Lookup<Catalogues[C]>>();
  laterTexts.subscribe(() => made.clear()); // whoever remembers what a lookup said asks again
  return (language: Language): Lookup<Catalogues[C]> => {
    const known = made.get(language);
    if (known) return known;
    const lookup: Lookup<Catalogues[C]> = (key, ...[values]) => {
      const texts: Partial<Record<typeof key, Message>> = loaded.get(language)?.[catalogue] ?? {};
      const message = texts[key] ?? (english[catalogue][key] as Message | undefined);
      if (message === undefined) void loadLaterTexts().catch(() => undefined);
      const text = formatMessage(message ?? '', values ?? {}, language);
      if (texts[key] === undefined) noteEnglish(text);
      return text;
    };
    made.set(language, lookup);
    return lookup;
  };
}

/** The lookups of a language, for code outside React: `appText('de')('wildcard')`. The same one at every call. */
export const appText = lookupOf('app');
export const accountText = lookupOf('account');
export const kitText = lookupOf('kit');

// While somebody works on the app or tests it, nothing has to be fetched first.
if (import.meta.env.DEV) await loadLaterTexts();
