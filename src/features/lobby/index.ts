export { GameGrid } from './game-lists';
export { LobbyPage } from './lobby-page';
export { MyGamesPage } from './my-games-page';
