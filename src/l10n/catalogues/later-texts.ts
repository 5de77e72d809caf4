// All English texts that the first pages don't need, by catalogue.
export { accountTexts as account } from './account-texts';
export { appTexts as app } from './app-texts';
