// The picker: the pitch with what it takes to fill it, and beside or over it the list of players.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useText } from '../../l10n';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { KitButton } from '../../ui/kit/kit-button';
import { showAppModal } from '../../ui/kit/overlays';
import { PriceLabel } from '../../ui/kit/price-label';
import { type PitchSlot, RosterPitch } from '../pitch';
import { PlayerSelector } from '../players';
import { PlayerRowPickButton } from './player-row-pick-button';
import { currentPicks, teamPicker } from './team-picker';

export function TeamPickerScreen() {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  const picks = useScreen(teamPicker, currentPicks);
  // 768 itself counts as wide: the list then stands beside the pitch, and below that it opens as a
  // modal.
  const isWide = useBreakpoint() >= 768;
  const isListOpen = useScreen(teamPicker, (state) => state.isPlayerSelectorVisible);
  // The list brings the picker's context along, so that it works on this same picker when it is
  // shown in an overlay too. Called without a slot, it passes no position to the selector.
  const list = (slot?: PitchSlot) => (
    <teamPicker.context value={picker}>
      <PlayerSelector positionId={slot?.position.id} action={(player) => <PlayerRowPickButton player={player} />} />
    </teamPicker.context>
  );
  // The slot is selected before the list appears, because the buttons in the rows read the
  // selected slot to find a place for a player. In the wide layout showing the list is a matter of
  // state, otherwise of an overlay.
  const open = (slot: PitchSlot) => {
    picker.getState().selectSlot(slot.index);
    if (isWide) picker.setState({ isPlayerSelectorVisible: true });
    else void showAppModal(() => list(slot), { name: 'share_game' });
  };
  return (
    <>
      {t('budget')} <PriceLabel amount={picks.remaining} />
      <RosterPitch type="team" slots={picks.slots} editable="normal" onTap={open} />
      <KitButton label={t('undo')} onPress={picker.getState().undo} />
      {isListOpen && list()}
    </>
  );
}
