// `openGameImagePicker(game, 'cover')` lets the creator of a game change its picture. For a new game, `pickBuiltInImage('cover', id)`
// resolves to the built-in picture that the user chooses.
import type { Game } from '../../models/game';
import type { Image } from '../../models/image';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal } from '../../ui/kit/overlays';
import type { ImageKind } from './image-kind';

const GameImagePicker = lazyComponent(async () => (await import('./game-image-picker')).GameImagePicker);
const BuiltInImagePicker = lazyComponent(async () => (await import('./game-image-picker')).BuiltInImagePicker);

export const openGameImagePicker = (game: Game, kind: ImageKind) =>
  showAppModal<void>((close) => <GameImagePicker game={game} kind={kind} onDone={close} />, {
    name: `game_image_picker_${game.id}`,
  });

export const pickBuiltInImage = (kind: ImageKind, currentId: string | undefined) =>
  showAppModal<Image>((close) => <BuiltInImagePicker kind={kind} currentId={currentId} onChosen={close} />, {
    name: 'game_image_picker',
  });
