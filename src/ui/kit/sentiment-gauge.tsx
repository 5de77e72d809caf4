// `SentimentGauge` shows where a player's price is heading, by how likely that is: to a fall on the left, to a rise on the right.
import { useText } from '../../l10n';
import { Gauge } from './gauge';
import { Tooltip } from './tooltip';

interface SentimentGaugeProps {
  /** In percent, negative for a likely fall. */
  value: number;
  showValue?: boolean;
  /** Off where the gauge is part of something that is pressed itself. */
  showTooltip?: boolean;
  className?: string;
}

export function SentimentGauge({ value, showTooltip = true, ...look }: SentimentGaugeProps) {
  const t = useText();
  const percent = Math.trunc(Math.abs(value));
  const heading = percent && (value > 0 ? 'priceIncreaseThreshold' : 'priceDecreaseThreshold');
  const label = heading ? t(heading, { percent }) : t('neutralSentiment');
  const gauge = <Gauge value={value} label={label} {...look} />;
  return showTooltip ? <Tooltip text={label}>{gauge}</Tooltip> : gauge;
}
