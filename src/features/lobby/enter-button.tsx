// Enters a game from its card. The code for that is loaded at the first tap.
import { whileHere } from '../../foundation/navigation/navigation';
import { useText } from '../../l10n';
import { ActionButton } from '../../ui/kit/action-button';
import type { ListedGame } from './listed-game';

export function EnterButton({ game }: { game: ListedGame }) {
  const t = useText();
  return (
    <ActionButton
      size="sm"
      shape="circle"
      variant="muted"
      label={t('enter')}
      aria-label={t('enterGame', { game: game.name })}
      onAction={async () => (await whileHere(import('../game_entry')))?.openGameEntry(game, { stayOnPage: true })}
    />
  );
}
