export { LobbyPage } from './lobby-page';
export { MyGamesPage } from './my-games-page';
