// Who the signed-in user is in the game, and what the user likes.
import { eq, type SQL, sql } from 'drizzle-orm';
import { from } from '../../database/scope';
import { select } from '../../models/entities';
import { rosterSlots } from '../../models/roster-slot';
import { allowNotFound } from '../../shared/errors';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { loadKnown, read, seasonRead } from './read';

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
  /** None until the user has chosen one. */
  favouriteTeam: seasonRead('favouriteTeams', {
    fetch: (season, services) => fetchList(services, gameCalls.favouriteTeam(season)).catch(allowNotFound),
    with: { team: {} },
  }),
  favouritePlayers: seasonRead('favouritePlayers', {
    call: gameCalls.followedPlayers,
    freshness: 60,
    namesPlayers: true,
    with: { player: { with: { team: {}, pitchPosition: {} } } },
  }),
};

export const loadGameUser = (season: SeasonScope, services: Services) =>
  loadKnown(userReads.gameUser, season, services);
