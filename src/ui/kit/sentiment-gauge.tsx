// `SentimentGauge` shows where a player's price is heading, by how likely that is: to a fall on the left, to a rise on the right.
import { useText } from '../../l10n';
import { Gauge } from './gauge';

interface SentimentGaugeProps {
  /** In percent, negative for a likely fall. */
  value: number;
  showValue?: boolean;
  className?: string;
}

export function SentimentGauge({ value, ...gauge }: SentimentGaugeProps) {
  const t = useText();
  const percent = Math.trunc(Math.abs(value));
  const heading = percent && (value > 0 ? 'priceIncreaseThreshold' : 'priceDecreaseThreshold');
  return <Gauge value={value} label={heading ? t(heading, { percent }) : t('neutralSentiment')} {...gauge} />;
}
