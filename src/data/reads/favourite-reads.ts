// The user's favourite team and players.
import { allowNotFound } from '../../shared/errors';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { ensureNames } from '../season-rules';
import { seasonRead } from './read';

export const favouriteReads = {
  /** Empty until the user has chosen one. */
  favouriteTeam: seasonRead('favouriteTeams', {
    fetch: (season, services) => fetchList(services, gameCalls.favouriteTeam(season)).catch(allowNotFound),
    with: { team: {} },
  }),
  favouritePlayers: seasonRead('favouritePlayers', {
    call: gameCalls.followedPlayers,
    freshness: 60,
    alsoFetch: ensureNames,
    with: { player: { with: { team: {}, pitchPosition: {} } } },
  }),
};
