// The boosters of the team that is being picked: which there are, and which can still be played on it.
import type { ReadRow } from '../../data/reads';
import { useBoosterTime } from '../../foundation/booster-time';
import { useScreen } from '../../foundation/screen-state';
import { type StoreList, useStore } from '../../foundation/use-store';
import { type BoosterKind, comesAgain, isBoosterInForce, isBoosterPlayable } from '../../shared/boosters';
import { scopeOf } from './saved-team';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';

export type PickerBooster = ReadRow<'boosters'>;

/** One of each kind at a time: those that are in force, in the order in which they are shown. */
export function usePickerBoosters(): StoreList<PickerBooster> {
  const task = useScreen(teamPicker, (state) => state.task);
  const { slot, type, gamePeriodId } = task;
  const time = useBoosterTime(gamePeriodId);
  const list = useStore('boosters', { ...scopeOf(task), slot });
  const rows = list.rows.filter(
    (booster) => isBoosterInForce(booster, time) && booster.allowedRosterTypes.includes(type),
  );
  return { ...list, rows };
}

export function useComesAgain(booster: PickerBooster): boolean {
  const task = useScreen(teamPicker, (state) => state.task);
  const { rows } = useStore('boosters', { ...scopeOf(task), slot: booster.slot });
  return comesAgain(booster, rows);
}

/** A new team has played none: what is used in its slot is used up, also when nobody knows by which team. */
export const isPlayable = (booster: PickerBooster, { task: { saved } }: TeamPickerController) =>
  isBoosterPlayable(booster, saved?.id ?? null) && (saved !== undefined || !booster.used);

/** Whether this edit has the booster in use, saved or not. */
export function isInUse({ type, uid }: PickerBooster, state: TeamPickerController): boolean {
  const { turbo, mega, wildcard } = currentPicks(state);
  const inUse: Record<BoosterKind, boolean> = {
    turbo: turbo !== null,
    mega: mega?.boosterId === uid,
    wildcard: wildcard?.uid === uid,
  };
  return inUse[type];
}
