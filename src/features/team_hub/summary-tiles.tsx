// What the user's teams have scored over the season, beside the best and the average of all teams in the game period.
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/scope';
import { useModel, useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { LabelledValue } from '../../ui/kit/labelled-value';
import { Skeleton } from '../../ui/kit/skeleton';
import { type CardPeriod, hasBegun } from './card-period';
import styles from './summary-tiles.module.css';

export function SummaryTiles({ period }: { period: CardPeriod | undefined }) {
  const t = useText();
  const { formatPoints } = useFormat();
  const scope = useSeasonScope();
  const season = useSeason();
  const isOverall = period?.id === OVERALL;
  const hasStats = isOverall || hasBegun(period);
  const inPeriod = scope && (isOverall ? scope : period && { ...scope, gamePeriodId: period.id });
  const stats = useModel('gamePeriodStats', hasStats ? inPeriod : undefined);
  const gamePeriodId = season && openPeriodId(season);
  const teams = useStore('rosters', scope && gamePeriodId ? { ...scope, type: 'team', gamePeriodId } : undefined);
  const total = teams.rows.reduce((sum, { slotInfo }) => sum + (slotInfo?.overallScore ?? 0), 0);
  const tile = (label: string, value: number | undefined, isLoading: boolean) => (
    <LabelledValue
      label={label}
      align="center"
      value={
        <Skeleton loading={isLoading} width={50}>
          {value === undefined ? '-' : formatPoints(value)}
        </Skeleton>
      }
    />
  );
  const isLoading = !period || (hasStats && stats.status === 'loading');
  return (
    <div className={styles.tiles}>
      {tile(t('totalPoints'), teams.rows.length ? total : undefined, teams.status === 'loading')}
      {tile(t('topPoints'), stats.model?.highestScore, isLoading)}
      {tile(t('averagePoints'), stats.model?.averageScore, isLoading)}
    </div>
  );
}
