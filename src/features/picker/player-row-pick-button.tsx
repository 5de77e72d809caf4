// The button in a player's row that adds or removes him.
import { useText } from '../../l10n';
import { playerShortName } from '../../shared/players';
import { KitButton } from '../../ui/kit/kit-button';
import type { ShownPlayer } from '../players';
import { usePick } from './use-pick';

export function PlayerRowPickButton({ player }: { player: ShownPlayer }) {
  const t = useText();
  // Icon, label and press have to agree on `isPicked`. The icon has no text, so the label names
  // action and player. `removePrefix` is joined directly to the name: a space between them must
  // come from the translation.
  const { isPicked, isEnabled, toggle } = usePick(player);
  return (
    <KitButton
      kind="text"
      variant="dark"
      icon={isPicked ? 'close' : 'add'}
      enabled={isEnabled}
      aria-label={
        isPicked ? `${t('removePrefix')}${playerShortName(player)}` : t('addItem', { item: playerShortName(player) })
      }
      onPress={toggle}
    />
  );
}
