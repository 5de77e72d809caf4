// Enters a game straight from its card. What that takes comes with the first tap.
import { useState } from 'react';
import { useKitText, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { showSnackMessage } from '../../ui/kit/snacks';
import type { ListedGame } from './listed-game';

const loadEntry = async () => (await import('../game_entry')).openGameEntry;

export function EnterButton({ game }: { game: ListedGame }) {
  const t = useText();
  const kit = useKitText();
  const [isBusy, setBusy] = useState(false);

  const enter = async () => {
    setBusy(true);
    try {
      const open = await loadEntry().catch(() => undefined);
      if (open) await open(game, { stayOnPage: true });
      else showSnackMessage(kit('couldNotLoad'), 'failure');
    } finally {
      setBusy(false);
    }
  };

  return (
    <KitButton
      size="sm"
      shape="circle"
      variant="muted"
      label={t('enter')}
      aria-label={t('enterGame', { game: game.name })}
      busy={isBusy}
      onPress={() => void enter()}
    />
  );
}
