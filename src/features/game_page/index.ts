export { GameCoverView } from './game-cover';
export { openGameMenu } from './game-menu';
export { GamePage } from './game-page';
export { openGameImagePicker, pickBuiltInImage } from './open-image-picker';
