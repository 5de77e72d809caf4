export { GameLeaderboard } from './game-leaderboard';
export { MyTeamsPositionBar } from './my-teams-bar';
export { openEntrant } from './open-entrant';
export { isBeingUpdated } from './update-notice';
