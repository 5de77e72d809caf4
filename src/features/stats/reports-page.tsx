// `ReportsPage` shows the reports about a game period or the season so far, one card for each.

import { useQuery, useRouteLocation } from '../../foundation/navigation/navigation';
import { ListStates } from '../../foundation/season/list-states';
import { useOfferedPeriods } from '../../foundation/season/offered-periods';
import { useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { type StoreList, useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { isNotFound } from '../../shared/errors';
import { isUpcoming } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { Panel } from '../../ui/kit/panel';
import { Skeleton } from '../../ui/kit/skeleton';
import { StatTable } from '../../ui/kit/stat-table';
import { EmptyState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import { ReportCardView } from './report-card';
import { useReportColumns } from './report-columns';
import type { ReportCard, ReportLayout } from './reports';
import styles from './reports-page.module.css';

/**
 * Together these choose the reports. They come from the address and not from state, so a reload
 * keeps the choice.
 */
interface ReportsProps {
  /** Depends on the route of the page. */
  category: 'gameplay' | 'leaderboards';
  /** A game period's id, or "overall". */
  gamePeriodId: string;
}

export function ReportsPage() {
  const t = useText();
  // Whatever isn't the leaderboards route counts as gameplay, including a location that isn't
  // known yet.
  const category = useRouteLocation((location) => (location?.name === 'leaderboards' ? location.name : 'gameplay'));
  const periods = useOfferedPeriods();
  // Without a period in the query, the reports of the season so far are shown.
  const { period: gamePeriodId = OVERALL } = useQuery();
  return (
    <PageScaffold title={t(category)} rows={<PeriodSelectorBar periods={periods} selected={gamePeriodId} hasOverall />}>
      <Reports category={category} gamePeriodId={gamePeriodId} />
    </PageScaffold>
  );
}

function Reports({ category, gamePeriodId }: ReportsProps) {
  const t = useText();
  const { formatDate } = useFormat();
  const scope = useSeasonScope();
  // As long as there is no scope, the store is asked with undefined. Afterwards the period and the
  // category are part of the request, so each pair has its own list.
  const cards = useStore('gamePeriodSummaries', scope && { ...scope, gamePeriodId, category });
  // The list is passed on unchanged but for its status, which `statusOf` corrects. `resetKey`
  // joins the category and the period, so it changes with either. The date at the end is that of
  // the first card and stands for the whole page.
  return (
    <ListStates
      list={{ ...cards, status: statusOf(cards) }}
      resetKey={`${category} ${gamePeriodId}`}
      loading={<LoadingCards />}
      empty={<NoReports category={category} gamePeriodId={gamePeriodId} />}
    >
      {(rows) => (
        <div className={styles.cards}>
          {rows.map((card) => (
            <ReportCardView key={card.id} card={card} />
          ))}
          {rows[0] && (
            <p className={styles.updated}>
              {t('lastUpdate')}: {formatDate('updated', rows[0].updatedAt)}
            </p>
          )}
        </div>
      )}
    </ListStates>
  );
}

/** The names in reports are those of the season's players: until these are loaded, there is nothing to show. */
function statusOf({ rows, status, error, isFetching }: StoreList<ReportCard>): typeof status {
  // Reports that don't exist yet are answered with "not found". Treating that as empty leads to
  // `NoReports` instead of an error message, so this test must come before the status is passed
  // through.
  if (status === 'error' && isNotFound(error)) return 'empty';
  // The ranked entries of all cards together. One entry with a resolved player is enough to trust
  // the names, and cards without such entries don't have to wait for players.
  const ranked = rows.flatMap(({ players }) => players);
  if (!ranked.length || ranked.some(({ player }) => player)) return status;
  // Reached when there are ranked entries and none has its player, for example three entries with
  // three missing players. While something is being fetched they may still arrive; after that it
  // is an error.
  return isFetching ? 'loading' : 'error';
}

function LoadingCards() {
  const t = useText();
  // Uses the same hook and the same limit of 768 as the real cards, so the placeholders change
  // their columns at the same width.
  const columns = useReportColumns(skeletonReport, useBreakpoint() < 768);
  return (
    <div className={styles.cards}>
      {[0, 1, 2, 3].map((index) => (
        <Panel key={index} title={<Skeleton width={180} />} padded={false} className={styles.shape}>
          <StatTable label={t('loadingSeasonStats')} columns={columns} />
        </Panel>
      ))}
    </div>
  );
}

/**
 * A constant outside the component, because `useReportColumns` memoizes on its `figures` array.
 */
const skeletonReport: ReportLayout = { subject: 'player', figures: ['score'] };

/** Before the first game period, says when the reports will come. */
function NoReports({ category, gamePeriodId }: ReportsProps) {
  const t = useText();
  const { gamePeriodWord } = useSport();
  const { formatNoun } = useFormat();
  const { rows } = useStore('gamePeriods', useSeasonScope());
  const [first] = rows;
  // Needs a loaded first period that is still to come, and a choice that waits for it: that period
  // itself or the whole season. If a later period is chosen, or the periods aren't loaded, the
  // general message is shown.
  const isBeforeFirst = first && isUpcoming(first) && [first.id, OVERALL].includes(gamePeriodId);
  const period = formatNoun(gamePeriodWord);
  return (
    <EmptyState
      icon={category}
      title={
        isBeforeFirst
          ? t('tablesDisplayedWhenFirstFinishes', { tables: t(category), period })
          : t('noDataCurrentlyAvailable')
      }
    />
  );
}
