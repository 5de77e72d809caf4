// The button at the end of a player's row: takes him into the team, or out of it.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { type PickablePlayer, placeFor, slotOf } from './picks';
import { canAdd, canRemove } from './substitutions';
import { currentPicks, teamPicker } from './team-picker';

export function PlayerRowPickButton({ player }: { player: PickablePlayer }) {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  const index = useScreen(teamPicker, (state) => slotOf(currentPicks(state), player.id)?.index);
  // A running save locks the button before anything else is asked. After that a picked player is
  // judged by the removal rule alone, while a new one needs both the consent of the rules and a
  // place, for which the selected slot is taken into account.
  const isEnabled = useScreen(teamPicker, (state) => {
    const picks = currentPicks(state);
    if (state.isSaving) return false;
    if (slotOf(picks, player.id)) return canRemove(picks, state.rules, player.id);
    return canAdd(picks, state.rules, player.id) && Boolean(placeFor(picks, player, state.selected));
  });
  // Compared with undefined, since an index of 0 is falsy and yet means that he is picked.
  const isPicked = index !== undefined;
  return (
    <KitButton
      kind="text"
      variant="dark"
      icon={isPicked ? 'close' : 'add'}
      enabled={isEnabled}
      aria-label={`${isPicked ? t('discard') : t('add')} ${player.shortName}`}
      onPress={() => {
        // The actions are taken from the store at the press, so the button needs no subscription
        // to them.
        const { addPlayers, removeAt } = picker.getState();
        if (isPicked) removeAt(index);
        else addPlayers([player]);
      }}
    />
  );
}
