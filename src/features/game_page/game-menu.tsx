// `GameActionsMenuButton` offers what the user can do with a game, `ShareGameButton` is the short way to tell friends of it.
import { useSeason } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { useText } from '../../l10n';
import { isOpenForEntries } from '../../shared/games';
import { KitButton, type KitButtonProps } from '../../ui/kit/kit-button';
import { type GameMenuAction, hasShareSheet, type PageGame, runGameAction } from './game-actions';
import { gameMenuEntries, shareChoices } from './game-menu-entries';

export function GameActionsMenuButton({ game }: { game: PageGame }) {
  const t = useText();
  const viewer = {
    userId: useSession()?.userId,
    canEnter: isOpenForEntries(useSeason(), game),
    hasShareSheet: hasShareSheet(),
  };
  return (
    <KitButton
      kind="text"
      variant="dark"
      size="custom"
      square={36}
      shape="circle"
      icon="options"
      iconSize={24}
      aria-label={t('options')}
      menu={{
        entries: gameMenuEntries(t, game, viewer),
        placement: 'bottom end',
        onSelected: (action) => void runGameAction(action, game),
      }}
    />
  );
}

/** One tap on a phone; elsewhere it lets the user choose where. */
export function ShareGameButton({ game, ...look }: { game: PageGame } & Omit<KitButtonProps, 'menu' | 'onPress'>) {
  const t = useText();
  const act = (action: GameMenuAction) => void runGameAction(action, game);
  const way = hasShareSheet()
    ? { onPress: () => act('share') }
    : { menu: { entries: shareChoices(t), placement: 'bottom end' as const, onSelected: act } };
  return <KitButton icon="share" {...(look as KitButtonProps<GameMenuAction>)} {...way} />;
}
