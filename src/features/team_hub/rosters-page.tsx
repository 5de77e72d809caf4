// The pages "Teams" and "Lineups": those of the user, in a game period or over the season.

import { useRefreshAtDeadline } from '../../foundation/navigation/refresh-at-deadline';
import { selectablePeriods, usePeriodInAddress, useRosterPeriod } from '../../foundation/navigation/roster-period';
import { pushPermission } from '../../foundation/push-messages';
import { ListStates, SeasonStates } from '../../foundation/season/list-states';
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { BarButton } from '../../ui/kit/bar-button';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { ErrorBoundary } from '../../ui/kit/error-boundary';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { EmptyState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import { OverviewButton } from '../schedule';
import { isOpen, overallOf } from './card-period';
import { RosterCards } from './roster-cards';
import { RosterMenu } from './roster-menu';
import { SummaryTiles } from './summary-tiles';

const QuickSwapButton = lazyComponent(async () => (await import('../quick_swap')).QuickSwapButton, null);

const PushOffer = lazyComponent(async () => (await import('../notifications')).PushOffer, null);

/**
 * Names the teams that the bar's swap button and the push offer depend on. Here `gamePeriodId` is
 * required, so the page renders those two only once it has an id.
 */
interface ShownTeams {
  type: 'team' | 'lineup';
  gamePeriodId: string;
}

/**
 * Without a season scope the store gets undefined as its arguments.
 */
function useTeams({ type, gamePeriodId }: ShownTeams) {
  const scope = useSeasonScope();
  return useStore('rosters', scope && { ...scope, type, gamePeriodId });
}

/** Waits until the cards have their height. */
function DelayedPushOffer(shownTeams: ShownTeams) {
  // Any status other than `loading` lets the offer through, so a user without teams gets it too.
  if (useTeams(shownTeams).status === 'loading') return null;
  // Keeps an error in the offer, or in loading its code, from taking the whole page down.
  return (
    <ErrorBoundary>
      <PushOffer />
    </ErrorBoundary>
  );
}

/** Hidden while there is no team to swap players in. */
function SwapAction({ isCompact, ...shownTeams }: ShownTeams & { isCompact: boolean }) {
  // The comparison yields `false` for an empty list, which React renders as nothing. A bare
  // `length` would print 0.
  return useTeams(shownTeams).rows.length > 0 && <QuickSwapButton {...shownTeams} isCompact={isCompact} />;
}

/** A component of its own: the user's first touch renders it again, which is slow for the whole page. */
function PeriodInAddress(rosterPeriod: Parameters<typeof usePeriodInAddress>[0]) {
  usePeriodInAddress(rosterPeriod);
  return null;
}

/**
 * The selected period passes through three forms: `periodId` as selected, which may be `OVERALL`;
 * `gamePeriodId`, the period whose teams are read; and `period`, the object that the cards and
 * tiles get. The selector bar has to get `periodId`, or the overall choice would appear as the
 * open period.
 */
export function RostersPage() {
  const t = useText();
  const rosterPeriod = useRosterPeriod();
  const { type, periods, periodId } = rosterPeriod;
  const isTeam = type === 'team';
  // Only teams have an overall view, which is why the selector bar gets `hasOverall` for them
  // alone.
  const isOverall = isTeam && periodId === OVERALL;
  const season = useSeason();
  // Teams are stored by game period, so the overall view reads those of the season's open period.
  const gamePeriodId = season && isOverall ? openPeriodId(season) : periodId;
  const listedPeriod = periods.rows.find(({ id }) => id === gamePeriodId);
  // `overallOf` marks the listed period as the overall view. An id that isn't in the list leaves
  // `period` undefined, and the page then says that there is no game period.
  const period = listedPeriod && isOverall ? overallOf(listedPeriod) : listedPeriod;
  // Passes the start as a number, which compares by value between renders, unlike a `Date` object.
  useRefreshAtDeadline(period?.startsAt?.getTime(), periods.refresh);
  const isNarrow = useBreakpoint() < 768;
  // Used twice below: as the loading state of the periods, where the cards can draw their own
  // placeholders without a period, and as the content once the period is known.
  const teams = (
    <>
      {isTeam && <SummaryTiles period={period} />}
      <RosterCards type={type} period={period} />
    </>
  );
  // The swap button needs an open period. The push offer needs the permission `default`, meaning
  // that the user has neither granted nor denied it yet, and it stands outside `ListStates`, after
  // the cards.
  return (
    <PageScaffold
      title={t(`${type}s`)}
      actions={
        <>
          <OverviewButton period={period} isCompact={isNarrow} />
          {gamePeriodId && isOpen(period) && (
            <SwapAction type={type} gamePeriodId={gamePeriodId} isCompact={isNarrow} />
          )}
          <BarButton
            icon="notifications"
            aria-label={t('pushNotifications')}
            link={<PageLink to="settings/push-notifications" />}
          />
          <RosterMenu type={type} />
        </>
      }
      rows={
        <PeriodSelectorBar
          periods={selectablePeriods(rosterPeriod)}
          selected={periodId}
          isSlate={!isTeam}
          hasOverall={isTeam}
        />
      }
    >
      <PeriodInAddress type={type} period={rosterPeriod.period} />
      <SeasonStates>
        <ListStates list={periods} resetKey={type} loading={teams} empty={<EmptyState title={t('noGamePeriod')} />}>
          {() => (period ? teams : <EmptyState title={t('noGamePeriod')} />)}
        </ListStates>
      </SeasonStates>
      {gamePeriodId && pushPermission() === 'default' && <DelayedPushOffer type={type} gamePeriodId={gamePeriodId} />}
    </PageScaffold>
  );
}
