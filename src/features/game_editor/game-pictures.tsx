// The avatar and the cover of the game. A new one begins with random prepared pictures.
import { useState } from 'react';
import { useSeasonScope } from '../../foundation/scope';
import { useScreen } from '../../foundation/screen-state';
import { useStore } from '../../foundation/use-store';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { Skeleton } from '../../ui/kit/skeleton';
import { gameEditor, useEditedGame, useEditor } from './editor';
import styles from './game-pictures.module.css';

const loadGamePage = () => import('../game_page');
const GameCoverView = lazyComponent(async () => (await loadGamePage()).GameCoverView, <Skeleton height={134} />);

/** The pictures of a new game. Both are undefined for an existing game, which has its own. */
export function usePreparedPictures(isNew: boolean) {
  const scope = useSeasonScope();
  const { luck, avatarId, coverId } = useScreen(gameEditor, ({ draft }) => draft);
  const { rows } = useStore('gameImages', isNew ? scope : undefined);
  const pick = (kind: string, chosenId: string | undefined) => {
    const images = rows.filter(({ type }) => type === kind);
    return images.find(({ id }) => id === chosenId) ?? images[Math.floor(luck * images.length)];
  };
  return { avatar: pick('avatar', avatarId), cover: pick('cover', coverId) };
}

/** A new picture of an existing game is saved at once, as on the game's page. */
export function GamePictures() {
  const { plan, change } = useEditor();
  const { model: game } = useEditedGame();
  const prepared = usePreparedPictures(!game);
  const [isChoosing, setChoosing] = useState(false);
  const openPicker = async (kind: 'avatar' | 'cover') => {
    const { openGameImagePicker, pickPreparedImage } = await loadGamePage();
    if (game) return openGameImagePicker(game, kind);
    const image = await pickPreparedImage(kind, prepared[kind]?.id);
    if (image) change({ do: 'choose', values: { [`${kind}Id`]: image.id } });
  };
  const choose = async (kind: 'avatar' | 'cover') => {
    if (isChoosing) return;
    setChoosing(true);
    await openPicker(kind).finally(() => setChoosing(false));
  };
  return (
    <div className={styles.pictures}>
      <GameCoverView game={game ?? { type: plan.type, ...prepared }} onChange={(kind) => void choose(kind)} />
    </div>
  );
}
