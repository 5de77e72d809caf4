export { GameCoverView } from './game-cover';
export { GamePage } from './game-page';
export { openGameImagePicker, pickPreparedImage } from './open-image-picker';
