// `openGameImagePicker(game, 'cover')` lets the creator of a game change its picture. A game that isn't made yet has only
// prepared ones: `pickPreparedImage('cover', id)` promises the chosen one.
import type { Game } from '../../models/game';
import type { Image } from '../../models/image';
import { showAppModal } from '../../ui/kit/overlays';
import { part } from '../../ui/kit/part';
import type { ImageKind } from './image-kind';

const GameImagePicker = part(async () => (await import('./game-image-picker')).GameImagePicker);
const PreparedImagePicker = part(async () => (await import('./game-image-picker')).PreparedImagePicker);

export const openGameImagePicker = (game: Game, kind: ImageKind) =>
  showAppModal<void>((close) => <GameImagePicker game={game} kind={kind} onDone={close} />, {
    name: `game_image_picker_${game.id}`,
  });

export const pickPreparedImage = (kind: ImageKind, current: string | undefined) =>
  showAppModal<Image>((close) => <PreparedImagePicker kind={kind} current={current} onChosen={close} />, {
    name: 'game_image_picker',
  });
