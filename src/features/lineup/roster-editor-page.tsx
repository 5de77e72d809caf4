// The page of a user's team in a game period: for picking it until the deadline, for reading it from then on.
import type { ReactNode } from 'react';
import { useParams } from '../../foundation/navigation';
import { useRosterPeriod } from '../../foundation/roster-period';
import { useScreen } from '../../foundation/screen-state';
import { gameKindLabel, useText } from '../../l10n';
import { BarButton } from '../../ui/kit/bar-button';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import { ErrorState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import { RosterMenu } from '../team_hub';
import { FollowPeriod } from './follow-period';
import { NameSheet } from './name-sheet';
import { PickerScope } from './picker-scope';
import { keyOf, openingName } from './saved-team';
import { type TeamPickerController, teamPicker } from './team-picker';
import { TeamPickerScreen, TeamPickerShape } from './team-picker-screen';
import { TeamView } from './team-view';
import { usePickerTask } from './use-picker-task';

/**
 * Works in two stages: as long as usePickerTask gives no task there is no picker to read from, and
 * a plain scaffold stands in. Once the task is there, PickerScope is put around the real page.
 */
export function RosterEditorPage() {
  const t = useText();
  const { task, failed } = usePickerTask();
  const isView = useParams().mode === 'view';
  // This branch lies outside PickerScope, so it can't use Frame, which reads the picker's store.
  // The retry refreshes the list that failed; without a failure the page's outline is shown.
  if (!task) {
    return (
      <PageScaffold title={t('yourTeam')} rows={<Periods />}>
        {failed ? <ErrorState message={t('playersNotLoaded')} onRetry={failed.refresh} /> : <TeamPickerShape />}
      </PageScaffold>
    );
  }
  // Another key makes React drop the scope with the state beneath it and mount a new one, so picks
  // of one task don't leak into the next. In view mode a team has to be saved before it can be
  // renamed.
  return (
    <PickerScope key={keyOf(task)} task={task}>
      <FollowPeriod />
      <Frame canRename={!isView || Boolean(task.saved)}>{isView ? <TeamView /> : <TeamPickerScreen />}</Frame>
    </PickerScope>
  );
}

/**
 * Relies on the address and the period hook alone, not on the picker, because it is also shown
 * before a picker exists. While the periods load, the bar gets undefined instead of an empty list.
 */
function Periods() {
  const { slot } = useParams();
  const { type, periods, periodId } = useRosterPeriod();
  return (
    <PeriodSelectorBar
      periods={periods.status === 'loading' ? undefined : periods.rows}
      selected={periodId}
      isSlate={type === 'lineup'}
      entry={{ type, slot: Number(slot) }}
    />
  );
}

/** Somebody's first team has no name that says anything yet. */
const isFirstTeam = ({ name, task }: TeamPickerController) =>
  task.slot === 1 && !task.saved && name === openingName(task);

/**
 * Has to be rendered inside PickerScope. The title invites to pick a team while isFirstTeam holds:
 * slot 1, nothing saved and the opening name untouched. As soon as the name is changed, the name
 * itself becomes the title. The edit button is gone during a save, so the name can't be changed
 * from here while it is being sent.
 */
function Frame({ canRename, children }: { canRename: boolean; children: ReactNode }) {
  const t = useText();
  const screen = useThisScreen();
  const name = useScreen(teamPicker, (state) => state.name);
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  const type = useScreen(teamPicker, ({ task }) => task.type);
  const isFirst = useScreen(teamPicker, isFirstTeam);
  const rename = () => showAppModal((close) => <NameSheet onDone={close} />, { sheet: true, screen });
  return (
    <PageScaffold
      title={isFirst && canRename ? `${t('selectYourPrefix')}${gameKindLabel(t, type)}` : name}
      rows={<Periods />}
      actions={
        <>
          {canRename && !isSaving && <BarButton icon="edit" aria-label={t('renameIt')} onPress={() => void rename()} />}
          <RosterMenu type={type} />
        </>
      }
    >
      {children}
    </PageScaffold>
  );
}
