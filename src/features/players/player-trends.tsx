// Where a player's price is heading: what it did in the last hours, and what the mood about him did.
import { pageExtra, setExtra, useExtra } from '../../foundation/page-extra';
import { useFormat, useText } from '../../l10n';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { PriceChangeChart, SentimentChangeChart } from './change-charts';
import styles from './player-trends.module.css';

const TIMEFRAMES: readonly number[] = [3, 12, 24];
/** Who compares players looks as far back at each of them. */
const timeframe = pageExtra('timeframe', 3);

interface PlayerTrendsProps {
  playerId: string;
  /** The mood moves the prices of teams alone. */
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
