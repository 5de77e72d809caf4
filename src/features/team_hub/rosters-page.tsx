// The pages "Teams" and "Lineups": what the user plays with, in a game period or over the season.
import { ListStates } from '../../foundation/list-states';
import { useRosterPeriod } from '../../foundation/roster-period';
import { useLiveScores } from '../../foundation/use-live-scores';
import { useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { EmptyState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import { overallPeriod } from './card-period';
import { RosterCards } from './roster-cards';
import { RosterMenu } from './roster-menu';
import { SummaryTiles } from './summary-tiles';

export function RostersPage() {
  const t = useText();
  const { type, periods, periodId, period: found } = useRosterPeriod();
  const isTeam = type === 'team';
  const period = isTeam && periodId === OVERALL ? overallPeriod : found;
  useLiveScores(period);
  return (
    <PageScaffold
      title={t(isTeam ? 'teams' : 'lineups')}
      actions={<RosterMenu type={type} />}
      rows={
        <PeriodSelectorBar
          periods={periods.status === 'loading' ? undefined : periods.rows}
          selected={periodId}
          isSlate={!isTeam}
          hasOverall={isTeam}
        />
      }
    >
      <ListStates list={periods} about={type}>
        {() =>
          period ? (
            <>
              {isTeam && <SummaryTiles period={period} />}
              <RosterCards type={type} period={period} />
            </>
          ) : (
            <EmptyState />
          )
        }
      </ListStates>
    </PageScaffold>
  );
}
