// Shows a player's panel over the picker, with a button that adds or removes him.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/season/sport';
import { useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { useCloseOverlay, useThisScreen } from '../../ui/kit/overlays';
import { type ShownPlayer, showPlayerModal } from '../players';
import { placeFor, slotOf } from './picks';
import { canAdd, canRemove } from './substitutions';
import { currentPicks, teamPicker } from './team-picker';
import { usePick } from './use-pick';
import styles from './use-player-modal.module.css';

/**
 * Opens the panel for the type and period that the task has at the tap, with `PickButton` as its
 * footer. The button takes its label, its enabled state and its action from `usePick`, and
 * `useHint` looks at the same picks and rules for a reason to show. Both select from the picker
 * state, so they follow changes while the panel is open.
 */
export function usePlayerModal() {
  const screen = useThisScreen();
  const picker = useScreenStore(teamPicker);
  return (player: ShownPlayer) => {
    const { type, gamePeriodId } = picker.getState().task;
    void showPlayerModal(player, { kind: type, gamePeriodId, screen, footer: <PickButton player={player} /> });
  };
}

function PickButton({ player }: { player: ShownPlayer }) {
  const t = useText();
  const sport = useSport();
  const close = useCloseOverlay();
  const { isPicked, isEnabled, toggle } = usePick(player);
  const position = player.pitchPosition ? sport.positionLabel(player.pitchPosition) : t('player');
  const pick = () => {
    // The panel is told to close before the pick, so an alert from `toggle` comes after that and
    // not before it.
    close?.();
    toggle();
  };
  const hint = useHint(player);
  return (
    <div className={styles.pick}>
      {hint && <p className={styles.hint}>{hint}</p>}
      <KitButton
        expanded
        variant={isPicked ? 'light' : 'accent'}
        label={isPicked ? `${t('removePrefix')}${position}` : t('addItem', { item: position })}
        enabled={isEnabled}
        onPress={pick}
      />
    </div>
  );
}

/** Why the button is disabled, if the user can do something about it. */
function useHint(player: ShownPlayer) {
  const t = useText();
  // The selector returns a text key, not a translated text. During a save the button is disabled
  // as well, but `isSaving` isn't checked here, so that gives no hint.
  const hint = useScreen(teamPicker, (state) => {
    const picks = currentPicks(state);
    const isPicked = slotOf(picks, player.id) !== undefined;
    // A picked player is checked for removal, any other for being added. This comes before the
    // search for a place, so if both fail, the substitutions are named.
    if (!(isPicked ? canRemove : canAdd)(picks, state.rules, player.id)) return 'noSubstitutionsLeft';
    return isPicked || placeFor(picks, player, state.selected) ? undefined : 'noFreePlace';
  });
  return hint && t(hint);
}
