// Words, numbers and dates in the user's language.
export * from './catalogues';
export * from './catalogues/labels';
export * from './language';
export { type LanguageSettings, type OfferedLanguage, prepareLanguage } from './language-choice';
