// The avatar and the cover of the game. A new one begins with random built-in pictures.
import { useState } from 'react';
import { useScreen } from '../../foundation/screen-state';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { Skeleton } from '../../ui/kit/skeleton';
import { gameEditor, useEditedGame, useEditor } from './editor';
import styles from './game-pictures.module.css';

const loadGamePage = () => import('../game_page');
const GameCoverView = lazyComponent(async () => (await loadGamePage()).GameCoverView, <Skeleton height={134} />);

/** The pictures of a new game. Both are undefined for an existing game, which has its own. */
export function useBuiltInPictures(isNew: boolean) {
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
  const builtIn = useBuiltInPictures(!game);
  const [isChoosing, setChoosing] = useState(false);
  const openPicker = async (kind: 'avatar' | 'cover') => {
    const { openGameImagePicker, pickBuiltInImage } = await loadGamePage();
    if (game) return openGameImagePicker(game, kind);
    const image = await pickBuiltInImage(kind, builtIn[kind]?.id);
    if (image) change({ do: 'choose', values: { [`${kind}Id`]: image.id } });
  };
  const choose = async (kind: 'avatar' | 'cover') => {
    if (isChoosing) return;
    setChoosing(true);
    await openPicker(kind).finally(() => setChoosing(false));
  };
  return (
    <div className={styles.pictures}>
      <GameCoverView game={game ?? { type: plan.type, ...builtIn }} onChange={(kind) => void choose(kind)} />
    </div>
  );
}
