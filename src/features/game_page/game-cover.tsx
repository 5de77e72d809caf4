// The pictures of a game at the head of its page. Its creator can change them there.
import { useSession } from '../../foundation/session';
import { useText } from '../../l10n';
import { isCreatedBy } from '../../shared/games';
import { Icon } from '../../ui/kit/icon';
import { GameAvatar, GameCover } from '../lobby';
import { type PageGame, runGameAction } from './game-actions';
import styles from './game-cover.module.css';

export function GameCoverView({ game }: { game: PageGame }) {
  const t = useText();
  const canChange = isCreatedBy(game, useSession()?.userId);
  return (
    <div className={styles.view}>
      <GameCover game={game} />
      {canChange && (
        <button type="button" className={styles.changeCover} onClick={() => void runGameAction('cover', game)}>
          <Icon name="image" size={18} />
          {t('changeCoverImage')}
        </button>
      )}
      <div className={styles.avatar}>
        <GameAvatar game={game} size={72} />
        {canChange && !game.countryId && (
          <button
            type="button"
            className={styles.changeAvatar}
            aria-label={t('changeAvatarImage')}
            onClick={() => void runGameAction('avatar', game)}
          >
            <Icon name="image" size={18} />
          </button>
        )}
      </div>
    </div>
  );
}
