export { GamePeriods } from './game-card';
export { GameGrid } from './game-lists';
export { GameAvatar, GameCover, type PicturedGame } from './game-pictures';
export { LobbyPage } from './lobby-page';
export { MyGamesPage } from './my-games-page';
