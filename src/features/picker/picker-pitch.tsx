// The pitch of the picker. A tap on an empty place selects it, and opens the list of players for it.
import { flushSync } from 'react-dom';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useIsShortWindow } from '../../ui/kit/breakpoints';
import { type PitchSlot, RosterPitch } from '../pitch';
import { playersListState } from '../players';
import { boostedIn, positionFor } from './picks';
import { canRemove } from './substitutions';
import { currentPicks, teamPicker } from './team-picker';
import { usePickerLog } from './use-picker-log';
import { usePlayerModal } from './use-player-modal';
import { usePlayerSelector } from './use-player-selector';

interface PickerPitchProps {
  className?: string;
  /** Called once the list shows the players for the selected place. */
  onChoose: () => void;
}

export function PickerPitch({ className, onChoose }: PickerPitchProps) {
  const picker = useScreenStore(teamPicker);
  const isShortWindow = useIsShortWindow();
  const list = useScreenStore(playersListState);
  const log = usePickerLog();
  const openPlayer = usePlayerModal();
  const openSelector = usePlayerSelector();
  const type = useScreen(teamPicker, ({ task }) => task.type);
  const picks = useScreen(teamPicker, currentPicks);
  const selected = useScreen(teamPicker, (state) => state.selected);
  const rules = useScreen(teamPicker, (state) => state.rules);
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  const remove = ({ index, position }: PitchSlot) => {
    log('remove_player');
    picker.getState().removeAt(index);
    const { searchTerm, setPitchPosition } = list.getState();
    if (!searchTerm) setPitchPosition(positionFor(position)); // else the user searches for his replacement
  };
  const choose = (index: number) => {
    flushSync(() => void openSelector(index)); // the list must be rendered before it can get the focus
    if (picker.getState().selected === index) onChoose();
  };
  return (
    <RosterPitch
      className={className}
      size={isShortWindow ? 'normal' : undefined}
      type={type}
      slots={picks.slots}
      editable="normal"
      selected={selected}
      boosted={boostedIn(picks)}
      enabled={!isSaving}
      canRemove={({ player }) => player !== null && canRemove(picks, rules, player.id)}
      onTap={({ index, player }) => (player ? openPlayer(player) : choose(index))}
      onRemove={remove}
    />
  );
}
