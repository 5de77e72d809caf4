// The user's favourite team and players.
import { allowNotFound } from '../../shared/errors';
import { gameCalls } from '../calls/game-calls';
import { fetchAndStore } from '../fetch-and-store';
import { seasonRead } from './read';

export const favouriteReads = {
  /** Empty until the user has chosen one. */
  favouriteTeam: seasonRead('favouriteTeams', {
    fetch: (season, services) => fetchAndStore(services, gameCalls.favouriteTeam(season)).catch(allowNotFound),
    with: { team: {} },
  }),
  favouritePlayers: seasonRead('favouritePlayers', {
    call: gameCalls.followedPlayers,
    freshness: 60,
  }),
};
