// Opens the sheet of a booster. Closed without a "yes", it leaves the team as it was, undo and redo included.
import { useScreenStore } from '../../foundation/screen-state';
import { isMultiplier } from '../../shared/boosters';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import { part } from '../../ui/kit/part';
import type { PickerBooster } from './picker-boosters';
import { teamPicker } from './team-picker';

const BoosterSheet = part(async () => (await import('./booster-sheet')).BoosterSheet);
const WildcardSheet = part(async () => (await import('./booster-sheet')).WildcardSheet);

/** A tunnel, or a new release of the app, must not come between a new team and its turbo player. */
export const prepareBoosterSheet = () => void BoosterSheet.prepare().catch(() => undefined); // the tap tries again

export function useBoosterSheet() {
  const picker = useScreenStore(teamPicker);
  const screen = useThisScreen();
  /** `isSaving`: its main button leads on to the save. Resolves to whether the user confirmed. */
  return async (booster: PickerBooster, { isSaving = false } = {}): Promise<boolean> => {
    const before = picker.getState();
    const answer = await showAppModal<boolean>(
      (onDone) =>
        isMultiplier(booster) ? (
          <BoosterSheet booster={booster} isSaving={isSaving} onDone={onDone} />
        ) : (
          <WildcardSheet booster={booster} isSaving={isSaving} onDone={onDone} />
        ),
      { name: 'BoosterModal', screen },
    );
    if (!answer && isMultiplier(booster)) picker.getState().rewind(before);
    return answer ?? false;
  };
}
