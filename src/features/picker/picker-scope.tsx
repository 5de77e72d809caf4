// Holds the state of one picker. Needs `key={keyOf(task)}`, so that another team gets a new state.
import { type ReactNode, useEffect } from 'react';
import { ScreenScope, useScreenStore } from '../../foundation/screen-state';
import { playersListState } from '../players';
import type { PickerTask } from './saved-team';
import { teamPicker } from './team-picker';

export const PickerScope = ({ task, children }: { task: PickerTask; children: ReactNode }) => (
  <ScreenScope of={teamPicker} options={task}>
    <FollowTask task={task} />
    <ScreenScope of={playersListState}>{children}</ScreenScope>
  </ScreenScope>
);

/** Passes newer data of the team and the season to the picker. */
function FollowTask({ task }: { task: PickerTask }) {
  const picker = useScreenStore(teamPicker);
  useEffect(() => {
    if (picker.getState().task !== task) picker.getState().refresh(task);
  }, [picker, task]);
  return null;
}
