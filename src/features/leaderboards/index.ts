export { GameLeaderboard } from './game-leaderboard';
export { StandingsView } from './standings';
