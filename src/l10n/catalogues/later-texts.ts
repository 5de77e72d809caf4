// All English texts that the first screens do without, by catalogue.
export { accountTexts as account } from './account-texts';
export { appTexts as app } from './app-texts';
