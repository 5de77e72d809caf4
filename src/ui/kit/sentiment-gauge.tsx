// `SentimentGauge` shows how likely a player's price is to change: a fall to the left, a rise to the right.
import { useText } from '../../l10n';
import { Gauge } from './gauge';
import { Tooltip } from './tooltip';

interface SentimentGaugeProps {
  /** In percent, negative for a likely fall. */
  value: number;
  showValue?: boolean;
  /** True by default. False where the gauge is part of a button or a row that can be pressed. */
  showTooltip?: boolean;
  className?: string;
}

export function SentimentGauge({ value, showTooltip = true, ...gaugeProps }: SentimentGaugeProps) {
  const t = useText();
  const percent = Math.trunc(Math.abs(value));
  const heading = percent && (value > 0 ? 'priceIncreaseThreshold' : 'priceDecreaseThreshold');
  const label = heading ? t(heading, { percent }) : t('neutralSentiment');
  const gauge = <Gauge value={value} label={label} {...gaugeProps} />;
  return showTooltip ? <Tooltip text={label}>{gauge}</Tooltip> : gauge;
}
