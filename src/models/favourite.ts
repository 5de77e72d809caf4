import { type Row, table, text } from '../database/table';

/** One row per player that a user follows in a competition's season. */
export const favouritePlayers = table('favourite_players', ['id'], {
  id: text(1, 255),
  playerId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  userId: text(1, 255),
});
export type FavouritePlayer = Row<typeof favouritePlayers>;

/** The favourite team of a user in a competition. */
export const favouriteTeams = table('favourite_teams', ['competitionUuid', 'userId', 'id'], {
  id: text(1, 255),
  teamId: text(1, 255),
  competitionUuid: text(1, 255),
  userId: text(1, 255),
});
export type FavouriteTeam = Row<typeof favouriteTeams>;
