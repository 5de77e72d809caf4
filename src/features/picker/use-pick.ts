// Adds or removes a player, from his row in the list and from his panel.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { now } from '../../shared/clock';
import { playersListState, type ShownPlayer } from '../players';
import { emptySlots, isFreeFor, placeFor, positionFor, slotOf } from './picks';
import { canAdd, canRemove } from './substitutions';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';
import { useAlerts } from './use-alerts';
import { usePickerLog } from './use-picker-log';

/** In milliseconds. The second tap of a double tap would undo the first one. */
const DOUBLE_TAP = 350;

function isPossible(state: TeamPickerController, player: ShownPlayer) {
  const picks = currentPicks(state);
  if (state.isSaving) return false;
  if (slotOf(picks, player.id)) return canRemove(picks, state.rules, player.id);
  return canAdd(picks, state.rules, player.id) && placeFor(picks, player, state.selected) !== undefined;
}

let lastPick = { playerId: '', time: 0 };

export function usePick(player: ShownPlayer) {
  const picker = useScreenStore(teamPicker);
  const list = useScreenStore(playersListState);
  const log = usePickerLog();
  const showAlert = useAlerts();
  const isPicked = useScreen(teamPicker, (state) => slotOf(currentPicks(state), player.id) !== undefined);
  const isEnabled = useScreen(teamPicker, (state) => isPossible(state, player));

  /** Once a position is full, the list changes to the players for the next place. */
  const showNext = () => {
    const { pitchPosition, resetToPosition } = list.getState();
    const state = picker.getState();
    const picks = currentPicks(state);
    const next = picks.slots[state.selected ?? -1]?.position;
    const isFull = !emptySlots(picks).some((slot) => isFreeFor(slot, { positionId: pitchPosition ?? '' }));
    if (pitchPosition && next && isFull) resetToPosition(positionFor(next));
  };

  const toggle = () => {
    if (lastPick.playerId === player.id && now() - lastPick.time < DOUBLE_TAP) return;
    lastPick = { playerId: player.id, time: now() };
    const slot = slotOf(currentPicks(picker.getState()), player.id);
    log(slot ? 'remove_player' : 'add_player');
    if (slot) return picker.getState().removeAt(slot.index);
    const alert = picker.getState().addPlayers([player]);
    showNext();
    showAlert(alert);
  };

  return { isPicked, isEnabled, toggle };
}
