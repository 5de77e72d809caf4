// `PriceLabel` shows a price, `PriceChangeLabel` how a price has moved. Both take hundredths of a million, and inherit the font size.
import { useFormat } from '../../l10n';
import { classNames } from './class-names';
import styles from './price-label.module.css';
import changeStyles from './value-change.module.css';

interface PriceLabelProps {
  amount: number;
  showSign?: boolean;
  className?: string;
}

export function PriceLabel({ amount, showSign, className }: PriceLabelProps) {
  const { formatPrice } = useFormat();
  return <span className={classNames(styles.price, className)}>{formatPrice(amount, { showSign })}</span>;
}

type PriceChangeLabelProps = Pick<PriceLabelProps, 'amount' | 'className'> & {
  /** Leaves out the unit, for little room beside a price. */
  isShort?: boolean;
};

/** An arrow and the difference. Screen readers get a plus or minus instead of the arrow. */
export function PriceChangeLabel({ amount, isShort, className }: PriceChangeLabelProps) {
  const { formatPrice, formatDecimal } = useFormat();
  const direction = amount > 0 ? 'up' : amount < 0 ? 'down' : 'none';
  return (
    <span
      role="img"
      aria-label={formatPrice(amount, { showSign: true })}
      className={classNames(styles.change, changeStyles.change, className)}
      data-change={direction}
    >
      <Arrow direction={direction} />
      {isShort ? formatDecimal(Math.abs(amount) / 100) : <PriceLabel amount={amount} />}
    </span>
  );
}

const arrows = { up: [6, 3, '0,3 3,0 6,3'], down: [6, 3, '0,0 3,3 6,0'], none: [3, 6, '0,0 3,3 0,6'] } as const;

function Arrow({ direction }: { direction: keyof typeof arrows }) {
  const [width, height, corners] = arrows[direction];
  return (
    <svg aria-hidden="true" className={styles.arrow} width={width} height={height}>
      <polygon points={corners} />
    </svg>
  );
}
