// `GameCoverView` shows the cover of a game with its avatar, and with `onChange` also the buttons to change them.
import { useText } from '../../l10n';
import { GameAvatar, GameCover, type PicturedGame } from '../../ui/kit/game-pictures';
import { Icon } from '../../ui/kit/icon';
import styles from './game-cover.module.css';
import type { ImageKind } from './image-kind';

/**
 * The two callbacks are independent: each one that is passed adds its buttons, and without both
 * the view is just pictures.
 */
interface GameCoverViewProps {
  game: PicturedGame;
  /**
   * Receives the kind whose button was tapped, 'cover' or 'avatar'. What happens then is up to the
   * parent, as the view keeps no state.
   */
  onChange?: (kind: ImageKind) => void;
  /** For a game with a site of its own. */
  onVisit?: () => void;
}

/**
 * The avatar's button has one more condition than the cover's: a game with a `countryId` doesn't
 * get it, so for such a game `onChange` is called with 'cover' alone. A button with nothing but an
 * icon has its `aria-label` as its only name for screen readers.
 */
export function GameCoverView({ game, onChange, onVisit }: GameCoverViewProps) {
  const t = useText();
  return (
    <div className={styles.view}>
      <GameCover game={game} />
      {onChange && (
        <button
          type="button"
          className={styles.changeCover}
          aria-label={t('changeCoverImage')}
          onClick={() => onChange('cover')}
        >
          <Icon name="image" size={18} />
          <span>{t('changeCoverImage')}</span>
        </button>
      )}
      {onVisit && (
        <button type="button" className={styles.visit} aria-label={t('visitSite')} onClick={onVisit}>
          <Icon name="website" size={18} />
        </button>
      )}
      <div className={styles.avatar}>
        <GameAvatar game={game} size={72} />
        {onChange && !game.countryId && (
          <button
            type="button"
            className={styles.changeAvatar}
            aria-label={t('changeAvatarImage')}
            onClick={() => onChange('avatar')}
          >
            <Icon name="image" size={18} />
          </button>
        )}
      </div>
    </div>
  );
}
