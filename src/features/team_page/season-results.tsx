// A team's points in each game period, the latest first. A row leads to the team as it was in that period.
import { entryEditor } from '../../foundation/navigation/destinations';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { optionalBoosterKinds } from '../../shared/boosters';
import { hasBegun, isInProgress } from '../../shared/game-period-status';
import { GamePeriodLabel } from '../../ui/kit/game-period-label';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { EmptyState, ErrorState, LoadingState } from '../../ui/kit/states';
import { DestinationLink } from '../../ui/shell/page-link';
import { BoosterMarks, PeriodResult } from '../team_hub';
import styles from './season-results.module.css';

export function SeasonResults({ slot }: { slot: number }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const periodWord = formatNoun(useSport().gamePeriodWord);
  const season = useSeason();
  const scope = useSeasonScope();
  const periods = useStore('gamePeriods', scope);
  const summaries = useStore('rosterSummaries', scope);
  // `toReversed` makes a copy, so the store's own rows keep their order. Returning one item or an
  // empty array lets `flatMap` filter and pair in one pass: of periods 1, 2 and 3, where 2 has no
  // summary and 3 hasn't begun, only 1 is left.
  const results = periods.rows.toReversed().flatMap((period) => {
    // The summaries aren't limited to one slot in the query, so both the slot and the period must
    // match.
    const result = summaries.rows.find((summary) => summary.slot === slot && summary.gamePeriodId === period.id);
    return result && hasBegun(period) ? [{ period, result }] : [];
  });
  // A failure of the summaries is shown even while the periods are still loading.
  if (summaries.status === 'error') return <ErrorState onRetry={summaries.refresh} />;
  if (periods.status === 'loading' || summaries.status === 'loading') return <LoadingState />;
  // Must come after the check for loading, or a list that is empty only because its rows are on
  // their way would read as a season without results.
  if (!results.length) return <EmptyState title={t('noResultsBeforeFirst', { period: periodWord })} />;
  return (
    <ul className={styles.results}>
      {results.map(({ period, result }) => {
        // The keys are booster kinds, so the filter below can look each kind up and keep the order
        // of `optionalBoosterKinds`. With only the mega flag set, the wildcard is dropped.
        const played = { mega: result.megaPlayerBoosterUsed, wildcard: result.wildcardBoosterUsed };
        // A cancelled period passes null instead of its score, whatever the summary holds. The
        // link opens the team for reading, in that row's period.
        return (
          <li key={period.id}>
            <PeriodResult
              period={period}
              subtitle={isInProgress(period) && <GamePeriodLabel period={period} season={season} />}
              values={
                <>
                  <BoosterMarks played={optionalBoosterKinds.filter((kind) => played[kind])} />
                  <SignedValueText
                    value={period.isCancelled ? null : result.score}
                    colored
                    hidePlus
                    className={styles.points}
                  />
                </>
              }
              link={<DestinationLink to={entryEditor('team', slot, { period, mode: 'view' })} />}
            />
          </li>
        );
      })}
    </ul>
  );
}
