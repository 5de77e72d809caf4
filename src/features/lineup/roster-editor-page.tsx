// The page on which a team or a lineup is picked.
import { useEffect } from 'react';
import { ScreenScope, useScreen, useScreenStore } from '../../foundation/screen-state';
import { useText } from '../../l10n';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import type { PickerTask } from './saved-team';
import { teamPicker } from './team-picker';
import { TeamPickerScreen } from './team-picker-screen';
import { usePickerTask } from './use-picker-task';

export function RosterEditorPage() {
  const t = useText();
  const { task } = usePickerTask();
  if (!task) return <PageScaffold title={t('yourTeam')}>…</PageScaffold>;
  const { type, slot, gamePeriodId, season } = task;
  return (
    <ScreenScope
      key={[season.competitionUuid, season.uuid, type, slot, gamePeriodId].join()}
      of={teamPicker}
      options={task}
    >
      <FollowTask task={task} />
      <Title />
    </ScreenScope>
  );
}

/** Hands on what the cache learns while somebody picks. */
function FollowTask({ task }: { task: PickerTask }) {
  const picker = useScreenStore(teamPicker);
  useEffect(() => {
    if (picker.getState().task !== task) picker.getState().refresh(task);
  }, [picker, task]);
  return null;
}

function Title() {
  const t = useText();
  const name = useScreen(teamPicker, (state) => state.name);
  return (
    <PageScaffold title={name || t('yourTeam')}>
      <TeamPickerScreen />
    </PageScaffold>
  );
}
