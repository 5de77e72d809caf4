// The boosters of the picked team, and which of them can still be played on it.
import type { ReadRow } from '../../data/reads';
import { useScreen } from '../../foundation/screen-state';
import { useBoosterTime } from '../../foundation/season/booster-time';
import { type StoreList, useStore } from '../../foundation/store/use-store';
import { type BoosterKind, hasLaterBooster, isBoosterPlayable, isBoosterValid } from '../../shared/boosters';
import { scopeOf } from './saved-team';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';

export type PickerBooster = ReadRow<'boosters'>;

/** The boosters in force, one of each kind, in display order. */
export function usePickerBoosters(): StoreList<PickerBooster> {
  const task = useScreen(teamPicker, (state) => state.task);
  const { slot, type, gamePeriodId } = task;
  const time = useBoosterTime(gamePeriodId);
  const list = useStore('boosters', { ...scopeOf(task), slot });
  const rows = list.rows.filter(
    (booster) => isBoosterValid(booster, time) && booster.allowedRosterTypes.includes(type),
  );
  return { ...list, rows };
}

export function useHasLaterBooster(booster: PickerBooster): boolean {
  const task = useScreen(teamPicker, (state) => state.task);
  const { rows } = useStore('boosters', { ...scopeOf(task), slot: booster.slot });
  return hasLaterBooster(booster, rows);
}

/** A new team can play no booster that was used in its slot, even if the booster's `rosterId` is null. */
export const isPlayable = (booster: PickerBooster, { task: { saved } }: TeamPickerController) =>
  isBoosterPlayable(booster, saved?.id ?? null) && (saved !== undefined || !booster.used);

/** Whether the current picks use the booster, saved or not. */
export function isInUse({ type, uid }: PickerBooster, state: TeamPickerController): boolean {
  const { turbo, mega, wildcard } = currentPicks(state);
  const inUse: Record<BoosterKind, boolean> = {
    turbo: turbo !== null,
    mega: mega?.boosterId === uid,
    wildcard: wildcard?.uid === uid,
  };
  return inUse[type];
}
