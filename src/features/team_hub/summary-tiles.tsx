// The points of the user's best team, and the top and average of all users: in the game period once it has begun, else over the season.
import type { ReactNode } from 'react';
import type { Roster } from '../../data/reads';
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { type StoreList, useModel, useStore } from '../../foundation/store/use-store';
import { gameKindAbbreviation, pointsLabel, useFormat, useText } from '../../l10n';
import { isInProgress } from '../../shared/game-period-status';
import { LabelledValue } from '../../ui/kit/labelled-value';
import { Skeleton } from '../../ui/kit/skeleton';
import { type CardPeriod, hasOwnPoints } from './card-period';

import styles from './summary-tiles.module.css';

/**
 * `isOfPeriod` switches all three tiles together between the period's points and the season's, so
 * that the best team is compared with a top and an average of the same span.
 */
export function SummaryTiles({ period }: { period: CardPeriod | undefined }) {
  const t = useText();
  const sport = useSport();
  const { formatPoints } = useFormat();
  const season = useSeason();
  const seasonScope = useSeasonScope();
  // Undefined until both the period and the season scope are known, which holds back both the
  // statistics and the teams.
  const scope = period && seasonScope;
  const isOfPeriod = hasOwnPoints(period);
  const isRunning = isOfPeriod && period !== undefined && isInProgress(period);
  // The same model serves both spans: with a `gamePeriodId` it is asked for that period, without
  // one for the season.
  const statsArgs = scope && (isOfPeriod ? { ...scope, gamePeriodId: period.id } : scope);
  const fetchedStats = useModel('gamePeriodStats', isRunning ? undefined : statsArgs);
  // While a period runs, the back end may send 0 for the top and the average.
  const stats = isRunning ? ({ status: 'ready', model: undefined } as const) : fetchedStats;
  // Season points are also read from rosters of a period: those of the open one, whose `slotInfo`
  // has the overall score.
  const gamePeriodId = isOfPeriod ? period?.id : season && openPeriodId(season);
  const teams = useStore('rosters', scope && gamePeriodId ? { ...scope, type: 'team', gamePeriodId } : undefined);
  const pointsOf = ({ gameweekScore, slotInfo }: Roster) =>
    isOfPeriod ? gameweekScore : (slotInfo?.overallScore ?? 0);
  // `toSorted` returns a copy, so the store's rows keep their order. It is stable: with 40, 55 and
  // 55 points, the first team with 55 wins. Without teams `bestTeam` is undefined and the tile has
  // no badge.
  const [bestTeam] = teams.rows.toSorted((a, b) => pointsOf(b) - pointsOf(a));
  return (
    <div className={styles.tiles}>
      <Tile label={isOfPeriod ? pointsLabel(t, sport.gamePeriodWord) : t('totalPoints')} status={teams.status}>
        {bestTeam && (
          <>
            <span className={styles.team}>
              {gameKindAbbreviation(t, 'team')}
              {bestTeam.slot}
            </span>{' '}
          </>
        )}
        {formatPoints(bestTeam && pointsOf(bestTeam))}
      </Tile>
      <Tile label={t('topPoints')} status={stats.status}>
        {formatPoints(stats.model?.highestScore)}
      </Tile>
      <Tile label={t('averagePoints')} status={stats.status}>
        {formatPoints(stats.model?.averageScore)}
      </Tile>
    </div>
  );
}

interface TileProps {
  label: string;
  status: StoreList<unknown>['status'];
  children: ReactNode;
}

const Tile = ({ label, status, children }: TileProps) => (
  <LabelledValue
    label={label}
    align="center"
    value={
      <Skeleton loading={status === 'loading'} width={50}>
        {children}
      </Skeleton>
    }
  />
);
