// Picks a new team in a sheet over the page, for example while the user enters a game:
// `const team = await showCreateRosterSheet({ type: 'team', slot: 2 })`. Resolves to the saved team, or to undefined if the sheet is
// closed. The sheet asks before it closes with unsaved picks.

import { useState } from 'react';
import type { Roster } from '../../data/reads';
import { usePeriodOf } from '../../foundation/navigation/roster-period';
import { gameKindLabel, useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import { ErrorState } from '../../ui/kit/states';
import { useLaunchCountdown } from '../../ui/shell/season-notices';
import styles from './create-roster-sheet.module.css';
import { PickerScope } from './picker-scope';
import { keyOf } from './saved-team';
import { CloseAtDeadline } from './switch-page-mode';
import { TeamPickerScreen, TeamPickerSkeleton } from './team-picker-screen';
import { useFirstTeamTour } from './use-first-team-tour';
import { useTaskOf } from './use-picker-task';

interface NewRoster {
  type: 'team' | 'lineup';
  slot: number;
  /** The open game period by default. For a lineup, its day. */
  period?: Pick<GamePeriod, 'id' | 'parentId'>;
}

export const showCreateRosterSheet = (team: NewRoster) =>
  showAppModal<Roster>((close) => <CreateRosterSheet {...team} onDone={close} />, { name: 'CreateRosterSheet' });

function CreateRosterSheet({
  type,
  slot,
  period: initialPeriod,
  onDone,
}: NewRoster & { onDone: (team?: Roster) => void }) {
  const t = useText();
  const [period, setPeriod] = useState(initialPeriod);
  const rosterPeriod = usePeriodOf(type, { period: period?.parentId ?? period?.id, slate: period?.id });
  if (!period && rosterPeriod.period) setPeriod(rosterPeriod.period); // kept, since another period opens at the deadline
  const { task, failedList } = useTaskOf({ type, slot, gamePeriodId: rosterPeriod.periodId, isNew: true });
  const countdown = useLaunchCountdown(rosterPeriod.period);
  const failure = task ? undefined : rosterPeriod.periods.status === 'error' ? rosterPeriod.periods : failedList;
  return (
    <ModalPanel title={task?.defaultName ?? gameKindLabel(t, type)} width={1200} height={1000} padded={false}>
      <div className={styles.picker}>
        {countdown ? (
          countdown
        ) : task ? (
          <PickerScope key={keyOf(task)} task={task}>
            <CloseAtDeadline {...rosterPeriod} onSaved={onDone} />
            <FirstTeamTour />
            <TeamPickerScreen onSaved={onDone} />
          </PickerScope>
        ) : failure ? (
          <ErrorState message={t('playersNotLoaded')} onRetry={failure.refresh} />
        ) : (
          <TeamPickerSkeleton />
        )}
      </div>
    </ModalPanel>
  );
}

/** A user who enters a friend's game makes their first team in this sheet. */
function FirstTeamTour() {
  useFirstTeamTour({ isNew: true });
  return null;
}
