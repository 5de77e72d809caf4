// Opens the sheet of a booster. If the user doesn't confirm, the team stays as it was, undo and redo included.
import type { ReactNode } from 'react';
import { useScreenStore } from '../../foundation/screen-state';
import { type BoosterKind, isMultiplier } from '../../shared/boosters';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import type { SheetProps } from './booster-sheet';
import type { PickerBooster } from './picker-boosters';
import { teamPicker } from './team-picker';

const BoosterSheet = lazyComponent(async () => (await import('./booster-sheet')).BoosterSheet);
const WildcardSheet = lazyComponent(async () => (await import('./booster-sheet')).WildcardSheet);

/** Loads the sheet before a save needs it: without a connection, or after a new release, it can't be loaded. */
export const prepareBoosterSheet = () => void BoosterSheet.preload().catch(() => undefined); // opening the sheet retries

export function useBoosterSheet() {
  const picker = useScreenStore(teamPicker);
  const screen = useThisScreen();
  /** With `isSaving`, the sheet is a step of a save. Resolves to whether the user confirmed. */
  return async (booster: PickerBooster, { isSaving = false } = {}): Promise<boolean> => {
    const before = picker.getState();
    const answer = await showAppModal<boolean>((onDone) => sheetOf(booster, { isSaving, onDone }), {
      name: 'BoosterModal',
      screen,
    });
    if (!answer && isMultiplier(booster)) picker.getState().rewind(before);
    return answer ?? false;
  };
}

function sheetOf(booster: PickerBooster, rest: Omit<SheetProps, 'booster'>): ReactNode {
  const multiplierSheet = isMultiplier(booster) && <BoosterSheet booster={booster} {...rest} />;
  const sheets: Record<BoosterKind, ReactNode> = {
    turbo: multiplierSheet,
    mega: multiplierSheet,
    wildcard: <WildcardSheet booster={booster} {...rest} />,
  };
  return sheets[booster.type];
}
