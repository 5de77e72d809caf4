// Who the signed-in user is in the game, and what the user likes.
import { eq, type SQL, sql } from 'drizzle-orm';
import { from } from '../../database/scope';
import { select } from '../../models/entities';
import { rosterSlots } from '../../models/roster-slot';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { read, seasonRead } from './read';

export const userReads = {
  /** The game's user, with the number of team slots in use this season. */
  gameUser: read({
    rows: (_: SeasonScope, context) => {
      const teamsCount: SQL<number> = sql`(select count(*) ${from(rosterSlots, context)})`;
      return select('users', context, {
        extras: () => ({ teamsCount }),
        where: (own) => eq(own.id, context.userId ?? ''),
        limit: 1,
      });
    },
    fetch: async (scope, services) => {
      if (services.user().userId === null) return;
      const [person, player] = [gameCalls.currentUser(), gameCalls.userInSeason(scope)];
      await Promise.all([fetchList(services, person), fetchList(services, player)]);
    },
  }),
  favouriteTeam: seasonRead('favouriteTeams', { call: gameCalls.favouriteTeam, with: { team: {} } }),
  favouritePlayers: seasonRead('favouritePlayers', {
    call: gameCalls.followedPlayers,
    freshness: 60,
    namesPlayers: true,
    with: { player: { with: { team: {}, pitchPosition: {} } } },
  }),
};
