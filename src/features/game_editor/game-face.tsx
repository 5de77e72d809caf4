// The pictures of the game that is being set up. A new one begins with two of the prepared ones.
import { useSeasonScope } from '../../foundation/scope';
import { useScreen } from '../../foundation/screen-state';
import { useStore } from '../../foundation/use-store';
import { CircleImage, RemoteImage } from '../../ui/kit/remote-image';
import { gameEditor, useEditedGame } from './editor';
import styles from './game-face.module.css';

/** The prepared pictures for a new game; none for one that has its own. */
export function usePreparedPictures(isNew: boolean) {
  const scope = useSeasonScope();
  const luck = useScreen(gameEditor, ({ draft }) => draft.luck);
  const { rows } = useStore('gameImages', isNew ? scope : undefined);
  const pick = (use: string) => {
    const images = rows.filter(({ type }) => type === use);
    return images[Math.floor(luck * images.length)];
  };
  return { avatar: pick('avatar'), cover: pick('cover') };
}

export function GameFace() {
  const { model: game } = useEditedGame();
  const prepared = usePreparedPictures(!game);
  const { avatar, cover } = game ?? prepared;
  return (
    <div className={styles.face}>
      <RemoteImage src={game?.customCoverUrl ?? cover?.url} fit="cover" placeholder={null} className={styles.cover} />
      <CircleImage
        src={game?.customAvatarUrl ?? avatar?.url}
        size={72}
        border
        placeholder={null}
        className={styles.avatar}
      />
    </div>
  );
}
