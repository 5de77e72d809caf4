// Who the signed-in user is in the game, and what the user likes.
import { and, eq, type SQL, sql } from 'drizzle-orm';
import { select } from '../../models/entities';
import { favouritePlayers, favouriteTeams } from '../../models/favourite';
import { rosterSlots } from '../../models/roster-slot';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { read } from './read';
import { isInSeason, seasonKey } from './season-condition';

export const userReads = {
  /** The game's user, with the number of team slots in use this season. */
  gameUser: read({
    key: (scope: SeasonScope) => seasonKey('game-user', scope),
    rows: (scope, user) => {
      const isOwn = and(isInSeason(rosterSlots, scope), eq(rosterSlots.userId, user.userId ?? ''));
      const teamsCount: SQL<number> = sql`(select count(*) from ${rosterSlots} where ${isOwn})`;
      return select(
        'users',
        user,
        {},
        { extras: () => ({ teamsCount }), where: (own) => eq(own.id, user.userId ?? ''), limit: 1 },
      );
    },
    fetch: async (scope, services) => {
      if (services.user().userId === null) return;
      const [person, player] = [gameCalls.currentUser(), gameCalls.userInSeason(scope)];
      await Promise.all([fetchList(services, person), fetchList(services, player)]);
    },
  }),
  favouriteTeam: read({
    key: (scope: SeasonScope) => seasonKey('favourite-team', scope),
    rows: ({ competitionUuid, seasonUuid }, { userId }) =>
      select(
        'favouriteTeams',
        { userId, seasonUuid },
        { with: { team: {} } },
        { where: (own) => and(eq(own.competitionUuid, competitionUuid), eq(own.userId, userId ?? '')) },
      ),
    fetch: async (scope, services) => {
      const { userId } = services.user();
      if (userId === null) return;
      const where = and(eq(favouriteTeams.competitionUuid, scope.competitionUuid), eq(favouriteTeams.userId, userId));
      await fetchList(services, { ...gameCalls.favouriteTeam(scope), replace: { table: favouriteTeams, where } });
    },
  }),
  favouritePlayers: read({
    key: (scope: SeasonScope) => seasonKey('favourite-players', scope),
    rows: (scope, user) =>
      select(
        'favouritePlayers',
        user,
        { with: { player: { with: { team: {}, pitchPosition: {} } } } },
        { where: (own) => and(isInSeason(own, scope), eq(own.userId, user.userId ?? '')) },
      ),
    fetch: async (scope, services) => {
      const { userId } = services.user();
      if (userId === null) return;
      const where = and(isInSeason(favouritePlayers, scope), eq(favouritePlayers.userId, userId));
      await fetchList(services, { ...gameCalls.followedPlayers(scope), replace: { table: favouritePlayers, where } });
    },
  }),
};
