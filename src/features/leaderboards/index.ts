export { GameLeaderboard } from './game-leaderboard';
