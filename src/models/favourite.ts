/*
 * Stores the team and the players that a user follows, and turns reply items into rows for them.
 * Both readers give an empty list when no user is known, so no row lacks an owner. A favourite
 * player belongs to one season, a favourite team to the whole competition.
 */
import { seasonScopeOf } from '../database/scope';
import { inSeason } from '../database/select';
import { type Row, table, text } from '../database/table';
import { jsonToString, objectOf, requiredText } from './json';
import { type Reader, row } from './reader';
import { readUserGlobalId } from './user-global-id';

/** The players that a user follows in a season. */
export const favouritePlayers = table('favourite_players', ['id'], {
  id: text(1, 255),
  playerId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  userId: text(1, 255),
});
export type FavouritePlayer = Row<typeof favouritePlayers>;

/**
 * The key leaves out the id, so a user has one favourite team per competition, and another choice
 * takes the same key.
 */
export const favouriteTeams = table('favourite_teams', ['competitionUuid', 'userId'], {
  id: text(1, 255),
  teamId: text(1, 255),
  competitionUuid: text(1, 255),
  userId: text(1, 255),
});
export type FavouriteTeam = Row<typeof favouriteTeams>;

/** A favourite is for all seasons: its team is read from the season of the query. */
export const favouriteTeamRelations = { team: inSeason('teams', 'teamId') };

/** A reply without a team means that there is no favourite. */
export const readFavouriteTeam: Reader = (item, context) => {
  const teamId = jsonToString(objectOf(item.team).id ?? item.team_id);
  const { userId = context.userId } = readUserGlobalId(item);
  if (!teamId || !userId) return [];
  // Comes after the check above, so that a reply without a team is not asked for an id.
  const id = requiredText({ id: item.global_id ?? item.favourite_team_id ?? item.id }, 'id');
  return [row(favouriteTeams, { id, teamId, userId, competitionUuid: context.competitionUuid })];
};

export const favouriteTeamBody = ({ teamId }: Pick<FavouriteTeam, 'teamId'>) => ({ team_id: teamId });

export const readFavouritePlayer: Reader = (item, context) => {
  const { competitionUuid, seasonUuid, userId } = context;
  if (userId === null) return [];
  const playerId = requiredText(item, 'player_id');
  // Built from the scope, so reading the same favourite again gives the same key: player 9,
  // competition c, season s and user u give 9:c:s:u.
  const id = [playerId, competitionUuid, seasonUuid, userId].join(':');
  return [row(favouritePlayers, { ...seasonScopeOf(context), id, playerId, userId })];
};
