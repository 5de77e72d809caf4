// What a team needs before it is saved for the first time: a turbo player, and its user's favourite team.
import { useScreenStore } from '../../foundation/screen-state';
import { currentPicks, teamPicker } from './team-picker';
import { useBoosterSheet } from './use-booster-sheet';

/** Resolves to whether the save may go on. */
export function usePrepareTeam() {
  const picker = useScreenStore(teamPicker);
  const showBoosterSheet = useBoosterSheet();
  return async (): Promise<boolean> => {
    const { task } = picker.getState();
    if (task.saved && currentPicks(picker.getState()).turbo) return true;
    return (await showBoosterSheet('turbo')) && currentPicks(picker.getState()).turbo !== null;
  };
}
