// Shows a player over the picker, with the button that takes him into the team or out of it.
import { useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { useCloseOverlay, useThisScreen } from '../../ui/kit/overlays';
import { showPlayerModal } from '../players';
import type { PickablePlayer } from './picks';
import { teamPicker } from './team-picker';
import { usePick } from './use-pick';

/**
 * The returned function reads the task from the store when it is called, so the type and period
 * are those of that moment and the caller isn't rendered again for them.
 */
export function usePlayerModal() {
  const screen = useThisScreen();
  const picker = useScreenStore(teamPicker);
  return (player: PickablePlayer) => {
    const { type, gamePeriodId } = picker.getState().task;
    void showPlayerModal(player, { kind: type, gamePeriodId, screen, footer: <PickButton player={player} /> });
  };
}

/**
 * Gets its close function from the overlay around it, so it is meant to be rendered as the modal's
 * footer and not on the page itself.
 */
function PickButton({ player }: { player: PickablePlayer }) {
  const t = useText();
  const sport = useSport();
  const close = useCloseOverlay();
  const { isPicked, isEnabled, toggle } = usePick(player);
  const position = player.pitchPosition ? sport.positionLabel(player.pitchPosition) : t('player');
  // Asks the overlay to close first, then changes the team. Where there is no overlay to close,
  // the pick still goes through.
  const pick = () => {
    close?.();
    toggle();
  };
  return (
    <KitButton
      expanded
      variant={isPicked ? 'light' : 'accent'}
      label={`${isPicked ? t('removePrefix') : `${t('add')} `}${position}`}
      enabled={isEnabled}
      onPress={pick}
    />
  );
}
