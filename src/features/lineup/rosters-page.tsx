// The user's teams, or lineups, of a game period.
import { useParams } from '../../foundation/navigation';
import { useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import styles from './rosters-page.module.css';
import { TeamSlots } from './team-slots';

export function RostersPage() {
  const t = useText();
  const type = useParams().rosterType === 'lineup' ? 'lineup' : 'team';
  const periods = useStore('gamePeriods', useSeasonScope());
  return (
    <PageScaffold
      title={t(type === 'lineup' ? 'lineups' : 'teams')}
      rows={<PeriodSelectorBar periods={periods.status === 'loading' ? undefined : periods.rows} />}
    >
      <div className={styles.teams}>
        <TeamSlots type={type} />
      </div>
    </PageScaffold>
  );
}
