// What a list says of a transaction.
import type { Transaction } from '../../models/transaction';

/** The service names a kind "bonus_credit": "Bonus credit". */
export function conceptOf({ balanceType }: Pick<Transaction, 'balanceType'>): string {
  const words = balanceType.replaceAll('_', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1).toLowerCase();
}
