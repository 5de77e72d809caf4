export { GameLeaderboard } from './game-leaderboard';
export { openEntrant } from './open-entrant';
export { StandingsView } from './standings';
