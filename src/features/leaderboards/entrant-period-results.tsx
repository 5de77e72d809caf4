// An entrant's result in each game period of a game, the latest first. A row with a result leads to the team of that period.
import type { ReadRow } from '../../data/reads';
import { useSeason } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import type { StoreList } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { optionalBoosterKinds, playedBoostersOf } from '../../shared/boosters';
import { isInProgress } from '../../shared/game-period-status';
import { GamePeriodLabel } from '../../ui/kit/game-period-label';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { EmptyState, ErrorState, LoadingState } from '../../ui/kit/states';
import { BoosterMarks, PeriodResult } from '../team_hub';
import styles from './entrant-period-results.module.css';
import type { LeaderboardPeriod } from './leaderboard-view';

/**
 * One row of the history: the entrant's place, points and boosters in a single game period.
 */
type PeriodRanking = ReadRow<'entrantHistory'>;

interface EntrantPeriodResultsProps {
  periods: readonly LeaderboardPeriod[] | undefined;
  /**
   * The whole list object and not just its rows, because status, `isFetched` and `refresh` are
   * needed to tell a missing result from one that isn't loaded.
   */
  history: StoreList<PeriodRanking>;
  /** The game period that was open last: its row gets the focus. */
  lastOpenId: string | undefined;
  onSelect: (periodId: string) => void;
}

/**
 * Goes through the periods and not through the history, so a period without a result gets a row
 * too. The rows keep the order in which `periods` come.
 */
export function EntrantPeriodResults({ periods, history, lastOpenId, onSelect }: EntrantPeriodResultsProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const period = formatNoun(useSport().gamePeriodWord);
  // A failed history is reported first, even if the periods are missing as well.
  if (history.status === 'error') return <ErrorState onRetry={history.refresh} />;
  // Undefined periods are still on their way, while an empty list is an answer: there is nothing
  // to show yet, which the next line says.
  if (!periods || history.status === 'loading') return <LoadingState />;
  if (!periods.length) return <EmptyState title={t('noResultsBeforeFirst', { period })} />;
  // Each row looks up its own ranking by the period's id. `find` gives undefined if there is none,
  // and `isHistoryLoaded` tells the row how to read that.
  return (
    <ul className={styles.list}>
      {periods.map((gamePeriod) => (
        <li key={gamePeriod.id}>
          <PeriodResultRow
            period={gamePeriod}
            ranking={history.rows.find(({ gamePeriodId }) => gamePeriodId === gamePeriod.id)}
            isHistoryLoaded={history.isFetched}
            wasOpen={gamePeriod.id === lastOpenId}
            onPress={() => onSelect(gamePeriod.id)}
          />
        </li>
      ))}
    </ul>
  );
}

function PeriodResultRow({
  period,
  ranking,
  isHistoryLoaded,
  wasOpen,
  onPress,
}: {
  period: LeaderboardPeriod;
  ranking: PeriodRanking | undefined;
  /** Whether a missing ranking means that there is no result. */
  isHistoryLoaded: boolean;
  wasOpen: boolean;
  onPress: () => void;
}) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const season = useSeason();
  // With a ranking the row opens. Without one it is closed if the history is loaded, and open if
  // it isn't.
  const canOpen = ranking !== undefined || !isHistoryLoaded; // the team may exist though the results can't be loaded
  // The order of the cases matters. A period in progress shows its label even if a ranking exists;
  // then come the values. "No result" is claimed only with a loaded history, and a dash stands for
  // not knowing.
  return (
    <PeriodResult
      period={period}
      subtitle={
        isInProgress(period) ? (
          <GamePeriodLabel period={period} season={season} />
        ) : ranking ? (
          <Values ranking={ranking} />
        ) : isHistoryLoaded ? (
          t('noResultInPeriod', { period: formatNoun(gamePeriodWord) })
        ) : (
          '-'
        )
      }
      wasOpen={wasOpen}
      onPress={canOpen ? onPress : undefined}
      enabled={canOpen}
    />
  );
}

function Values({ ranking }: { ranking: PeriodRanking }) {
  const t = useText();
  const { formatPlace } = useFormat();
  // Goes in as `zeroText`, so that a result of 0 points is written out with its unit. A period
  // with 0 points is a result, unlike a period without a ranking.
  const noPoints = t('pointsWithUnit', { count: 0, points: '0' });
  return (
    <span className={styles.values}>
      {formatPlace(ranking.position)}
      <SignedValueText value={ranking.points} zeroText={noPoints} colored hidePlus unit />
      <BoosterMarks played={optionalBoosterKinds.filter((kind) => playedBoostersOf(ranking)[kind])} />
    </span>
  );
}
