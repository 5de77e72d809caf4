// Small charts of a player's price and sentiment in the last hours: a line and the difference.
import { useFormat, useKitText, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { Skeleton } from '../../ui/kit/skeleton';
import { Sparkline } from '../../ui/kit/sparkline';
import styles from './change-charts.module.css';
import { usePlayerChart } from './use-player-chart';

interface ChartProps {
  playerId: string;
  /** The chosen timeframe. */
  hours: number;
}

/**
 * `state` is all that the hook returns besides the chart, so loading and errors are handled once,
 * in `ChangeChart`.
 */
export function PriceChangeChart({ playerId, hours }: ChartProps) {
  const t = useText();
  const { formatPrice } = useFormat();
  const { chart, ...state } = usePlayerChart(playerId);
  // A change of 300 in the chart reaches `formatPrice` as 30.
  const format = (change: number) => formatPrice(change / 10, { showSign: true, isExact: true }); // charts have prices in thousandths
  return <ChangeChart {...state} label={t('price')} values={chart?.prices} hours={hours} format={format} />;
}

/**
 * Works like the price chart, but reads `data` and passes the change on without converting it.
 */
export function SentimentChangeChart({ playerId, hours }: ChartProps) {
  const t = useText();
  const { formatPercent } = useFormat();
  const { chart, ...state } = usePlayerChart(playerId);
  const format = (change: number) => formatPercent(change, { showSign: true });
  return <ChangeChart {...state} label={t('plovaneChange')} values={chart?.data} hours={hours} format={format} />;
}

interface ChangeChartProps extends Omit<ReturnType<typeof usePlayerChart>, 'chart'> {
  label: string;
  /** One an hour, the latest last. */
  values: readonly number[] | undefined;
  hours: number;
  format: (change: number) => string;
}

/** Shown even if the timeframe is shorter. */
const MIN_VALUES = 6;

/**
 * `values` is undefined until the chart has loaded. The empty default lets the code below run
 * then, with a difference of 0 behind the skeleton.
 */
function ChangeChart({ status, retry, label, values = [], hours, format }: ChangeChartProps) {
  const kit = useKitText();
  const { formatHours } = useFormat();
  if (status === 'error')
    return (
      <span className={styles.chart}>
        <span className={styles.failed}>{kit('somethingWentWrong')}</span>
        <KitButton kind="text" size="xs" label={kit('tryAgain')} onPress={retry} />
      </span>
    );
  // Takes from the end, where the latest values are: 24 hours give the last 24 values, 3 hours
  // still give 6. If there are fewer, all are shown.
  const shownValues = values.slice(-Math.max(hours, MIN_VALUES));
  // The last shown value minus the first, so the number always matches the line: 40, 55, 52 gives
  // 12. A single value gives 0.
  const change = (shownValues.at(-1) ?? 0) - (shownValues[0] ?? 0);
  // `key={hours}` makes React mount a new `Sparkline` when the timeframe changes, instead of
  // updating the old one.
  return (
    <span className={styles.chart} aria-busy={status === 'loading'}>
      <Skeleton loading={status === 'loading'} height="100%">
        <span className={styles.line}>
          <Sparkline key={hours} label={`${label}, ${formatHours(hours)}`} values={shownValues} />
        </span>
        <span className={styles.change} data-sign={Math.sign(change)}>
          {format(change)}
        </span>
      </Skeleton>
    </span>
  );
}
