// The menu button on a game's card. The menu is loaded at the first tap.
import { useState } from 'react';
import { whileHere } from '../../foundation/navigation/navigation';
import { useKitText, useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { showSnackMessage } from '../../ui/kit/snacks';
import styles from './card-menu.module.css';
import type { ListedGame } from './listed-game';

export function CardMenuButton({ game }: { game: ListedGame }) {
  const t = useText();
  const kit = useKitText();
  const [isOpen, setOpen] = useState(false);
  // `isOpen` is set before the import, so further taps do nothing while the code loads and until
  // `openGameMenu` has settled.
  const open = async (anchor: Element) => {
    setOpen(true);
    try {
      // `whileHere` can give nothing; then no menu opens and no message is shown.
      const page = await whileHere(import('../game_page'));
      await page?.openGameMenu(game, anchor);
    } catch {
      // Reached when the import fails, and also when `openGameMenu` does, because it is awaited.
      showSnackMessage(kit('couldNotLoad'), 'failure');
    } finally {
      // Runs on each way out. Without it the button would stay expanded and ignore taps after a
      // failure.
      setOpen(false);
    }
  };
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={`${t('options')}: ${game.name}`}
      aria-haspopup="menu"
      aria-expanded={isOpen}
      onClick={({ currentTarget }) => !isOpen && void open(currentTarget)}
    >
      <Icon name="options" size={18} />
    </button>
  );
}
