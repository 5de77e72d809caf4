// Words, numbers and dates in the user's language.
export * from './catalogues';
export * from './catalogues/labels';
export { type Formats, formatsOf, useFormat } from './format';
export * from './language';
export { type LanguageSettings, prepareLanguage } from './language-choice';
export { type SportRules, sportRulesFor, useSportRules } from './sport';
