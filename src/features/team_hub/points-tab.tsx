// What a team has scored in its game period, and why.
import { usePeriodText } from '../../foundation/season/period-text';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { isUpcoming } from '../../shared/game-period-status';
import { EmptyState } from '../../ui/kit/states';
import { RosterEventsList, RosterPointsSummary } from '../players';
import type { HubPanelProps } from './hub-panel';
import styles from './points-tab.module.css';

export function PointsTab({ type, period, roster, hasSummary }: HubPanelProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const periodText = usePeriodText();
  // No period means the whole season, which never counts as ahead, so its summary can be shown.
  const isPeriodAhead = period !== undefined && isUpcoming(period);
  // Must come first: everything below needs a saved team, while the period may be missing.
  if (!roster) return <EmptyState title={periodText('noTeamHere', period, formatNoun(gameKindLabel(t, type)))} />;
  // Only a lineup stops here. A team whose period is still ahead goes on to the events list, with
  // `isSeasonFirst` set and without the summary.
  if (isPeriodAhead && type === 'lineup')
    return <EmptyState title={periodText('nothingScoredYet', period)} icon="points" />;
  return (
    <div className={styles.points}>
      {!hasSummary && !isPeriodAhead && (
        <div className={styles.summary} data-theme="dark">
          <RosterPointsSummary roster={roster} />
        </div>
      )}
      <RosterEventsList roster={roster} isSeasonFirst={isPeriodAhead} />
    </div>
  );
}
