// `GameActionsMenuButton` opens the menu of a game. `ShareGameButton` shares the game.

import { useState } from 'react';
import { competitionScope, useSeason } from '../../foundation/season/scope';
import { currentSession, useSession } from '../../foundation/store/session';
import { readOnce } from '../../foundation/store/use-store';
import { type AppText, appText, currentLanguage, loadLaterTexts, useText } from '../../l10n';
import type { Season } from '../../models/season';
import { isOpenForEntries } from '../../shared/games';
import type { SessionInfo } from '../../shared/session-info';
import { KitButton, type KitButtonProps } from '../../ui/kit/kit-button';
import { openKitMenu } from '../../ui/kit/kit-menu';
import { OptionsButton } from '../../ui/shell/options-button';
import { type GameMenuAction, hasShareSheet, type PageGame, runGameAction } from './game-actions';
import { gameMenuEntries, shareChoices } from './game-menu-entries';

/**
 * Both ways to open the menu go through here, so a card and the game's page offer the same entries
 * for the same data.
 */
const entriesFor = (t: AppText, game: PageGame, session: SessionInfo | undefined, season: Season | undefined) =>
  gameMenuEntries(t, game, {
    userId: session?.userId,
    canEnter: isOpenForEntries(season, game),
    hasShareSheet: hasShareSheet(),
  });

/** Opens the menu beside a card, which has only a part of the game's data. */
export async function openGameMenu({ id }: { id: string }, anchor: Element) {
  // Has to finish before the labels are built, as `appText` is read once below and the open menu
  // wouldn't pick up texts that arrive later.
  await loadLaterTexts();
  // Runs outside of a component, so scope, season and session come from the current state instead
  // of hooks. Reading them after the wait gives the latest values.
  const { scope, season } = competitionScope.getState();
  // The id is enough to find the full game in the local data. Without a scope or a stored game, no
  // menu opens.
  const [game] = scope ? (await readOnce('game', { ...scope, uid: id }, 'localDataOnly')).rows : [];
  if (!game) return;
  const entries = entriesFor(appText(currentLanguage()), game, currentSession(), season);
  // Waits for the user's choice. If the menu gives no action, nothing is run.
  const action = await openKitMenu({ entries, placement: 'bottom end' }, anchor, game.name);
  if (action) void runGameAction(action, game);
}

/**
 * Unlike `openGameMenu`, this has the full game at hand and renders again when the session or
 * season changes, so its entries stay up to date.
 */
export function GameActionsMenuButton({ game }: { game: PageGame }) {
  const t = useText();
  const [isDeleting, setDeleting] = useState(false);
  // Only `delete` makes the button busy, and it does so from the tap on, including the time in
  // which the confirmation is open.
  const act = async (action: GameMenuAction) => {
    setDeleting(action === 'delete');
    await runGameAction(action, game);
    // Reached after a failure or a cancelled dialog too, because `runGameAction` handles errors
    // itself. If it threw, the button would stay busy.
    setDeleting(false);
  };
  const session = useSession();
  const season = useSeason();
  return (
    <OptionsButton
      entries={entriesFor(t, game, session, season)}
      busy={isDeleting}
      onSelected={(action) => void act(action)}
    />
  );
}

/** Opens the share sheet, or a menu of networks in a browser that has none. */
export function ShareGameButton({
  game,
  ...buttonProps
}: { game: PageGame } & Omit<KitButtonProps, 'menu' | 'onPress'>) {
  const t = useText();
  const act = (action: GameMenuAction) => void runGameAction(action, game);
  // Gives the button either a press or a menu, never both. These props are spread last, after the
  // caller's, and the type leaves `menu` and `onPress` out of what a caller can pass.
  const actionProps = hasShareSheet()
    ? { onPress: () => act('share') }
    : { menu: { entries: shareChoices(t), placement: 'bottom end' as const, onSelected: act } };
  return <KitButton icon="share" {...(buttonProps as KitButtonProps<GameMenuAction>)} {...actionProps} />;
}
