// Transactions in a narrow window: one below the other, with the amounts in a column.
import { useFormat } from '../../l10n';
import type { Transaction } from '../../models/transaction';
import { Panel } from '../../ui/kit/panel';
import styles from './transaction-cards.module.css';
import { conceptOf } from './transaction-words';

/**
 * Shows the given transactions as a list of cards, in the order in which they come. A transaction
 * without a creation time gets a dash for its date.
 */
export function TransactionCards({ transactions }: { transactions: readonly Transaction[] }) {
  const { formatDate, formatTransactionAmount } = useFormat();
  // For an amount of zero or less, data-positive becomes undefined and React omits the attribute.
  // A plain false would be written out as "false", and a style that tests only for the attribute
  // would still apply.
  return (
    <Panel padded={false}>
      <ul className={styles.list}>
        {transactions.map((one) => (
          <li key={one.id} className={styles.card}>
            <span className={styles.date}>{one.createdAt ? formatDate('dayOfYear', one.createdAt) : '-'}</span>
            <span className={styles.amount} data-positive={one.amount > 0 || undefined}>
              {formatTransactionAmount(one.amount, one.currencyCode)}
            </span>
            <strong className={styles.concept}>{conceptOf(one)}</strong>
            <span className={styles.description}>{one.description}</span>
          </li>
        ))}
      </ul>
    </Panel>
  );
}
