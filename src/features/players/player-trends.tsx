// Where a player's price is heading: what it did in the last hours, and what the mood about him did.
import { useState } from 'react';
import { useFormat, useText } from '../../l10n';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { PriceChangeChart, SentimentChangeChart } from './change-charts';
import styles from './player-trends.module.css';

const TIMEFRAMES = [3, 12, 24] as const;

interface PlayerTrendsProps {
  playerId: string;
  /** The mood moves the prices of teams alone. */
  hasSentiment: boolean;
}

export function PlayerTrends({ playerId, hasSentiment }: PlayerTrendsProps) {
  const t = useText();
  const { formatHours } = useFormat();
  const [index, setIndex] = useState(0);
  const hours = TIMEFRAMES[index] ?? TIMEFRAMES[0];
  return (
    <div className={styles.trends}>
      <SegmentedSwitch label={t('timeframe')} labels={TIMEFRAMES.map(formatHours)} selected={index} onTap={setIndex} />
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
