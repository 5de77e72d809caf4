// Where a withdrawal can go to. What can't be chosen yet is shown all the same.
import type { AccountTextKey } from '../../l10n';

export interface PayoutMethod {
  id: string;
  label: AccountTextKey;
  caption?: AccountTextKey;
  comingSoon?: boolean;
}

export const payoutMethods: readonly PayoutMethod[] = [
  { id: 'bank-account', label: 'bankAccount' },
  { id: 'debit-card', label: 'debitCard', caption: 'debitCardsOnly', comingSoon: true },
  { id: 'skrill', label: 'skrill', comingSoon: true },
  { id: 'neteller', label: 'neteller', comingSoon: true },
];
