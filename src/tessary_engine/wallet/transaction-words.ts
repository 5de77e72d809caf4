import type { Transaction } from '../../models/transaction';

/** The service sends a kind such as "bonus_credit": it becomes "Bonus credit". */
export function conceptOf({ balanceType }: Pick<Transaction, 'balanceType'>): string {
  const words = balanceType.replaceAll('_', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1).toLowerCase();
}
