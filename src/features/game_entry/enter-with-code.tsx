// What "Enter with Code" does: asks for the code of a game, and leads into that game.
import { gamePage, goTo } from '../../foundation/destinations';
import { showAppModal } from '../../ui/kit/overlays';
import { CodeSheet, type GameWithCode } from './code-sheet';

export async function enterWithCode(): Promise<void> {
  const game = await showAppModal<GameWithCode>((close) => <CodeSheet onFound={close} onClose={() => close()} />, {
    sheet: innerWidth < 768,
    name: 'join_with_code',
  });
  if (!game) return;
  const { changeCountryLeague, changeTeamLeague } = await import('./change-league');
  if (game.teamId) await changeTeamLeague(game);
  else if (game.countryId) await changeCountryLeague();
  else await goTo(gamePage('view', game));
}
