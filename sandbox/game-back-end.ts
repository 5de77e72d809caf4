// What the game back end answers under each path.
import { calendarRoutes } from './calendar-routes';
import { gameRoutes } from './game-routes';
import type { Routes } from './http';
import { leaderboardRoutes } from './leaderboard-routes';
import { liveRoutes } from './live-routes';
import { playerRoutes } from './player-routes';
import { rosterRoutes } from './roster-routes';
import { summaryRoutes } from './summary-routes';
import { userRoutes } from './user-routes';
import type { World } from './world';

/**
 * Merges the route tables into one object, keyed by method and path. If two tables held the same
 * key, the one spread later would win without an error, so keys have to differ between them.
 */
export const gameBackEnd: Routes<World> = {
  ...calendarRoutes,
  ...playerRoutes,
  ...gameRoutes,
  ...leaderboardRoutes,
  ...liveRoutes,
  ...summaryRoutes,
  ...rosterRoutes,
  ...userRoutes,
};
