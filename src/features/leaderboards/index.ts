export { GameLeaderboard } from './game-leaderboard';
export { MyTeamsPositionBar } from './my-teams-bar';
export { isBeingUpdated } from './update-notice';
