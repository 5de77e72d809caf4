// `BalanceView` shows what is in the user's wallet: beside its picture, or under it where there is less room.
import { useAccountText, useFormat } from '../../l10n';
import { Icon } from '../kit/icon';
import { VisuallyHidden } from '../kit/visually-hidden';
import styles from './balance-view.module.css';

interface BalanceViewProps {
  /** In cents. */
  balance: number | undefined;
  /**
   * Puts the words under the picture and shortens the amount.
   */
  isVertical?: boolean;
}

/**
 * An unknown balance is not marked as negative, since it counts as 0 there. The `|| undefined`
 * leaves an attribute out, where React would write `false` as the text "false".
 */
export function BalanceView({ balance, isVertical }: BalanceViewProps) {
  const t = useAccountText();
  const { formatBalance, formatBalanceShort } = useFormat();
  const fullAmount = formatBalance(balance);
  // If the short form differs from the full one, it is hidden from screen readers, which get the
  // full amount instead. If both are equal, the amount is rendered just once.
  const shownAmount = isVertical ? formatBalanceShort(balance) : fullAmount;
  return (
    <span className={styles.view} data-vertical={isVertical || undefined}>
      <span className={styles.avatar}>
        <Icon name="wallet" size={20} />
      </span>
      <span className={styles.words}>
        <span className={styles.label}>{t('balance')}</span>{' '}
        <span className={styles.amount} data-negative={(balance ?? 0) < 0 || undefined}>
          {shownAmount === fullAmount ? (
            fullAmount
          ) : (
            <>
              <span aria-hidden="true">{shownAmount}</span>
              <VisuallyHidden>{fullAmount}</VisuallyHidden>
            </>
          )}
        </span>
      </span>
    </span>
  );
}
