// The wallet: the balance, and all that was paid into it and out of it, newest first.
import { useModel } from '../../foundation/store/use-store';
import { useAccountText, useFormat, useText } from '../../l10n';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { KitButton } from '../../ui/kit/kit-button';
import { Panel } from '../../ui/kit/panel';
import { Skeleton } from '../../ui/kit/skeleton';
import { EmptyState, ErrorState, LoadingState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { TransactionCards } from './transaction-cards';
import { TransactionTable } from './transaction-table';
import styles from './transactions-page.module.css';
import { useTransactions } from './use-transactions';

/**
 * Puts the account's balance above its transactions. The two parts load independently, so either
 * can show its loading state while the other is complete. The transactions grow as the user
 * scrolls: an empty element after them is watched by useTransactions, which asks for one more page
 * when it comes near the window.
 */
export function TransactionsPage() {
  const t = useText();
  return (
    <PageScaffold title={t('transactions')}>
      <div className={styles.page}>
        <Balance />
        <Transactions />
      </div>
    </PageScaffold>
  );
}

function Balance() {
  const [t, accountText] = [useText(), useAccountText()];
  const { formatBalance } = useFormat();
  const { model, status } = useModel('account', null);
  const balance = model?.balance;
  // An unknown balance counts as 0 here, so it is never marked as negative.
  return (
    <Panel>
      <div className={styles.balance}>
        <div>
          <h2 className={styles.label}>{accountText('balance')}</h2>
          <p className={styles.amount} data-negative={(balance ?? 0) < 0 || undefined}>
            <Skeleton loading={status === 'loading'} width={140}>
              {formatBalance(balance)}
            </Skeleton>
          </p>
        </div>
        <KitButton size="lg" icon="winnings" label={t('withdraw')} link={<PageLink to="zk/withdraw" />} />
      </div>
    </Panel>
  );
}

function Transactions() {
  const t = useAccountText();
  const isWide = useBreakpoint() >= 992;
  const { list, error, refresh, end, isLoadingMore } = useTransactions();
  const failed = error ? <ErrorState onRetry={refresh} /> : undefined;
  // Without a list, an error or the loading state takes the whole place. Once there is a list it
  // stays, and the same error element goes below it.
  if (!list) return failed ?? <LoadingState />;
  // Only the narrow window needs this state: the wide one shows the table even without rows.
  if (!list.items.length && !isWide)
    return <EmptyState icon="transactions" title={t('noTransactions')} message={t('aboutNoTransactions')} />;
  // The watched element must come after the list. While more are loading there is no result, so
  // its observer is disconnected. The next result creates a new observer, which reports at once,
  // so pages too short to fill the window lead on to the next.
  return (
    <>
      {isWide ? <TransactionTable list={list} /> : <TransactionCards transactions={list.items} />}
      <div ref={end} />
      {failed ?? (isLoadingMore && <LoadingState />)}
    </>
  );
}
