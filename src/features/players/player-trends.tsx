// A player's price and sentiment in the last hours.
import { pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';
import { useFormat, useText } from '../../l10n';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { PriceChangeChart, SentimentChangeChart } from './change-charts';
import styles from './player-trends.module.css';

const TIMEFRAMES: readonly number[] = [3, 12, 24];
/** In hours. Kept for the next player, so that the user can compare them. */
const timeframe = pageExtra('timeframe', 3);

interface PlayerTrendsProps {
  playerId: string;
  /** Sentiment moves only the prices of teams. */
  hasSentiment: boolean;
}

export function PlayerTrends({ playerId, hasSentiment }: PlayerTrendsProps) {
  const t = useText();
  const { formatHours } = useFormat();
  const hours = useExtra(timeframe);
  return (
    <div className={styles.trends}>
      <SegmentedSwitch
        label={t('timeframe')}
        labels={TIMEFRAMES.map(formatHours)}
        selected={TIMEFRAMES.indexOf(hours)}
        onTap={(index) => setExtra(timeframe, TIMEFRAMES[index] ?? hours)}
      />
      <dl className={styles.charts}>
        <dt>{t('price')}</dt>
        <dd>
          <PriceChangeChart playerId={playerId} hours={hours} />
        </dd>
        {hasSentiment && (
          <>
            <dt>{t('sentiment')}</dt>
            <dd>
              <SentimentChangeChart playerId={playerId} hours={hours} />
            </dd>
          </>
        )}
      </dl>
    </div>
  );
}
