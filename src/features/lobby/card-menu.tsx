// What else can be done with a game, from its card. The menu comes with the first tap.
import { useKitText, useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { showSnackMessage } from '../../ui/kit/snacks';
import styles from './card-menu.module.css';
import type { ListedGame } from './listed-game';

export function CardMenuButton({ game }: { game: ListedGame }) {
  const t = useText();
  const kit = useKitText();
  const open = (anchor: Element) =>
    import('../game_page').then(
      ({ openGameMenu }) => openGameMenu(game, anchor),
      () => showSnackMessage(kit('couldNotLoad'), 'failure'),
    );
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={`${t('options')}: ${game.name}`}
      aria-haspopup="menu"
      onClick={({ currentTarget }) => void open(currentTarget)}
    >
      <Icon name="options" size={18} />
    </button>
  );
}
