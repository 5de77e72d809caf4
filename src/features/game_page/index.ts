export { GameCoverView } from './game-cover';
export { openGameMenu } from './game-menu';
export { GamePage } from './game-page';
export { openGameImagePicker, pickPreparedImage } from './open-image-picker';
