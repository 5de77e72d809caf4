// Gives every screen its texts in the user's language: useText(), useAccountText(), useKitText() and useLanguage().
import { createContext, type ReactNode, use, useEffect, useMemo, useState } from 'react';
import { I18nProvider } from 'react-aria-components/I18nProvider';
import { useStore } from 'zustand';
import { accountText, appText, isLanguage, kitText, type Language, laterTexts } from './catalogues';
import { markEnglishSentences } from './english-sentences';
import {
  createLanguageStore,
  type LanguageSettings,
  type LanguageState,
  type OfferedLanguage,
  offeredLanguages,
} from './language-choice';

type LanguageScope = LanguageState & {
  /** For React Aria's controls: "en-GB". */
  locale: string;
  /** What the user may choose from. Empty if the choice is switched off. */
  languages: OfferedLanguage[];
  /** False until the texts of later pages are loaded. Then, components that show texts render again. */
  isComplete: boolean;
};

const english: LanguageScope = {
  language: 'en',
  locale: 'en-GB',
  languages: [],
  isComplete: false,
  setLanguage: async () => {},
};
const Scope = createContext(english);

export function LanguageProvider({ settings, children }: { settings: LanguageSettings; children: ReactNode }) {
  const [store] = useState(() => createLanguageStore(settings));
  const { language, setLanguage } = useStore(store);
  const { areLoaded } = useStore(laterTexts);
  const scope = useMemo(() => {
    const languages = offeredLanguages(settings);
    const locale = languages.find(({ code }) => code === language)?.locale ?? language;
    return { language, locale, languages: settings.enabled ? languages : [], setLanguage, isComplete: areLoaded };
  }, [settings, language, setLanguage, areLoaded]);
  useEffect(() => {
    document.documentElement.lang = language;
    return language === 'en' ? undefined : markEnglishSentences();
  }, [language]);
  return (
    <Scope value={scope}>
      <I18nProvider locale={scope.locale}>{children}</I18nProvider>
    </Scope>
  );
}

export const useLanguage = (): LanguageScope => use(Scope);

/** For what happens outside React, as `appText(currentLanguage())`. */
export function currentLanguage(): Language {
  const { lang } = document.documentElement;
  return isLanguage(lang) ? lang : 'en';
}

const useTextOf = <Text,>(lookup: (language: Language) => Text): Text => lookup(useLanguage().language);

/** The app's texts: `const t = useText()`, then `t('wildcard')` or `t('itemSaved', { item })`. */
export const useText = () => useTextOf(appText);
export const useAccountText = () => useTextOf(accountText);
export const useKitText = () => useTextOf(kitText);
