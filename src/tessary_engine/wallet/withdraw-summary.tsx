// What a withdrawal leaves of the balance.
import { useAccountText, useFormat, useText } from '../../l10n';
import styles from './withdraw-summary.module.css';

/**
 * Lists the balance, the amount and what remains, computed afresh from its two props.
 */
interface WithdrawSummaryProps {
  /** In cents. */
  balance: number;
  /**
   * In cents too. While undefined, the rows that depend on it have no value.
   */
  amount: number | undefined;
}

export function WithdrawSummary({ balance, amount }: WithdrawSummaryProps) {
  const [t, app] = [useAccountText(), useText()];
  const { formatSignedDollars } = useFormat();
  // A balance of 5000 and an amount of 2000 give 5000, 2000, 3000 and 2000. An amount above the
  // balance makes the third negative, which marks that row. The labels serve as keys, so they must
  // differ.
  const rows = [
    [t('currentBalance'), balance],
    [t('withdrawAmount'), amount],
    [t('balanceAfterWithdraw'), amount === undefined ? undefined : balance - amount],
    [t('totalToWithdraw'), amount],
  ] as const;
  return (
    <section className={styles.summary}>
      <h2 className={styles.title}>{app('withdraw')}</h2>
      <dl>
        {rows.map(([label, value]) => (
          <div key={label} className={styles.row}>
            <dt>{label}</dt>
            <dd data-negative={(value ?? 0) < 0 || undefined}>{formatSignedDollars(value)}</dd>
          </div>
        ))}
      </dl>
    </section>
  );
}
