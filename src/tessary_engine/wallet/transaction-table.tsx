// Transactions in a wide window: a table, with the balance after each.
import type { TransactionList } from '../../data/operations/wallet-operations';
import { type AccountText, type Formats, useAccountText, useFormat, useText } from '../../l10n';
import type { Transaction } from '../../models/transaction';
import { Panel } from '../../ui/kit/panel';
import { type StatColumn, StatTable } from '../../ui/kit/stat-table';
import styles from './transaction-table.module.css';
import { conceptOf } from './transaction-words';

/**
 * Builds the columns from the current texts and formats, then shows the loaded transactions in a
 * table with a line for the total below. The columns are functions of one transaction and hold no
 * state, so they are simply built anew on each render. Concept and description share the spare
 * width through their flex values.
 */
const columnsOf = (t: AccountText, amount: string, formats: Formats): StatColumn<Transaction>[] => [
  {
    id: 'date',
    label: t('date'),
    width: 100,
    cell: ({ createdAt }) => (createdAt ? formats.formatDate('dayOfYear', createdAt) : '-'),
  },
  { id: 'concept', label: t('concept'), width: 140, flex: 1, isName: true, cell: conceptOf },
  {
    id: 'description',
    label: t('description'),
    width: 200,
    flex: 2,
    // The title lets the browser show the whole text on hover, even where the column is too narrow
    // for it.
    cell: ({ description }) => <span title={description}>{description}</span>,
  },
  {
    id: 'amount',
    label: amount,
    width: 110,
    align: 'end',
    // Undefined instead of false keeps the attribute out of the page for zero and negative
    // amounts.
    cell: (one) => (
      <strong className={styles.amount} data-positive={one.amount > 0 || undefined}>
        {formats.formatTransactionAmount(one.amount, one.currencyCode)}
      </strong>
    ),
  },
  {
    id: 'balance',
    label: t('balance'),
    width: 110,
    align: 'end',
    cell: ({ balance }) => formats.formatBalance(balance),
  },
];

/**
 * The total comes from the list's own count and not from the number of rows, since the rows are
 * only those loaded so far.
 */
export function TransactionTable({ list: { items, totalItems } }: { list: TransactionList }) {
  const [app, t, formats] = [useText(), useAccountText(), useFormat()];
  return (
    <Panel padded={false} className={styles.panel}>
      <StatTable label={app('transactions')} columns={columnsOf(t, app('amount'), formats)} rows={items} />
      <p className={styles.total}>{t('transactionsInTotal', { count: totalItems })}</p>
    </Panel>
  );
}
