/*
 * Closes the account for good by giving the shared exclusion page its texts, the operation to run
 * and the page to show afterwards.
 */
import { operate } from '../../foundation/store/use-store';
import { ExclusionPage } from './exclusion-page';

const words = {
  action: 'closeAccount',
  heading: 'closeAccount',
  about: 'aboutClosing',
  byMail: 'closeByMail',
  warning: 'closingWarning',
  finalNotice: 'closingIsFinal',
  busy: 'closingAccount',
} as const;

export const CloseAccountPage = () => (
  <ExclusionPage words={words} exclude={() => operate('closeAccount', null)} leadsTo="zk/account-closed" />
);
