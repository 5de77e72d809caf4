// The user's teams, or lineups, of a game period.
import { ListStates } from '../../foundation/list-states';
import { useRosterPeriod } from '../../foundation/roster-period';
import { useText } from '../../l10n';
import { EmptyState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import styles from './rosters-page.module.css';
import { TeamSlots } from './team-slots';

export function RostersPage() {
  const t = useText();
  // The list can be loaded and still contain no current period. Then the bar has nothing selected
  // and the empty state takes the place of the slots, because the slots are rendered here with a
  // period that is known.
  const { type, periods, period } = useRosterPeriod();
  // Loading is passed to the bar as undefined, which keeps it apart from a loaded list without
  // rows; ListStates gets the whole list and deals with its states itself.
  return (
    <PageScaffold
      title={t(type === 'lineup' ? 'lineups' : 'teams')}
      rows={
        <PeriodSelectorBar
          periods={periods.status === 'loading' ? undefined : periods.rows}
          selected={period?.id}
          isSlate={type === 'lineup'}
        />
      }
    >
      <div className={styles.teams}>
        <ListStates list={periods} about={type}>
          {() => (period ? <TeamSlots type={type} period={period} /> : <EmptyState />)}
        </ListStates>
      </div>
    </PageScaffold>
  );
}
