// What "Enter with Code" does: asks for the code of a game, then lets the user enter it.
import { showAppModal } from '../../ui/kit/overlays';
import { CodeSheet, type GameWithCode } from './code-sheet';
import { openGameEntry } from './open-game-entry';

export async function enterWithCode(): Promise<void> {
  const game = await showAppModal<GameWithCode>((close) => <CodeSheet onFound={close} onClose={() => close()} />, {
    sheet: innerWidth < 768,
    name: 'join_with_code',
  });
  if (game) await openGameEntry(game);
}
