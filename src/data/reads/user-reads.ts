// Who the signed-in user is in the game, and what the user likes.
import { eq, type SQL, sql } from 'drizzle-orm';
import { from } from '../../database/scope';
import { select } from '../../models/entities';
import { rosterSlots } from '../../models/roster-slot';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { load, read, seasonRead } from './read';

export async function fetchGameUser(season: SeasonScope, services: Services) {
  if (services.user().userId === null) return;
  const [person, player] = [gameCalls.currentUser(), gameCalls.userInSeason(season)];
  await Promise.all([fetchList(services, person), fetchList(services, player)]);
}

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
    fetch: fetchGameUser,
  }),
  favouriteTeam: seasonRead('favouriteTeams', { call: gameCalls.favouriteTeam, with: { team: {} } }),
  favouritePlayers: seasonRead('favouritePlayers', {
    call: gameCalls.followedPlayers,
    freshness: 60,
    namesPlayers: true,
    with: { player: { with: { team: {}, pitchPosition: {} } } },
  }),
};

/** The game's user, from the back end only when the cache doesn't know them yet. */
export async function loadGameUser(season: SeasonScope, services: Services) {
  const look = (strategy: 'localDataOnly' | 'neverUseCache') => load(userReads.gameUser, season, services, strategy);
  return (await look('localDataOnly'))[0] ?? (await look('neverUseCache'))[0];
}
