export { GameLeaderboard } from './game-leaderboard';
export { MyTeamsPositionBar } from './my-teams-bar';
export { openEntrant } from './open-entrant';
export { StandingsView } from './standings';
export { isBeingUpdated } from './update-notice';
