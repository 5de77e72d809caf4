// Opens the sheet of a booster. Closed without a "yes", it leaves the team as it was, undo and redo included.
import { useScreenStore } from '../../foundation/screen-state';
import { showAppModal } from '../../ui/kit/overlays';
import type { PickerBooster } from './picker-boosters';
import { teamPicker } from './team-picker';

export function useBoosterSheet() {
  const picker = useScreenStore(teamPicker);
  /** `isSaving`: its main button leads on to the save. Resolves to whether the user confirmed. */
  return async (booster: PickerBooster, { isSaving = false } = {}): Promise<boolean> => {
    const { history } = picker.getState();
    const isWildcard = booster.type === 'wildcard';
    const sheets = await import('./booster-sheet');
    const Sheet = isWildcard ? sheets.WildcardSheet : sheets.BoosterSheet;
    const answer = await showAppModal<boolean>(
      (close) => (
        <teamPicker.context value={picker}>
          <Sheet booster={booster} isSaving={isSaving} onDone={close} />
        </teamPicker.context>
      ),
      { name: 'BoosterModal' },
    );
    if (!answer && !isWildcard) picker.getState().restore(history);
    return answer ?? false;
  };
}
