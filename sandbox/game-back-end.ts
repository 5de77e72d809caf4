// The game back end: what it answers under each of its paths.
import type { Answer, Routes, SandboxRequest } from './http';
import type { Game } from './seed/games';
import { type SeasonWorld, seasonKey, type World } from './world';

const notFound: Answer = { status: 404, body: { error_code: 404, error: 'Not Found' } };

const inSeason =
  (answer: (request: SandboxRequest, season: SeasonWorld) => Answer) =>
  (request: SandboxRequest, world: World): Answer => {
    const { competition = '', season = '' } = request.params;
    const found = world.seasons.get(seasonKey(competition, season));
    return found ? answer(request, found) : notFound;
  };

const byPopularity = (a: Game, b: Game) => b.league_entrants_count - a.league_entrants_count;
const isOpen = (game: Game) => game.max_entries === null || game.league_entrants_count < game.max_entries;

function pageOf<Item>(items: readonly Item[], query: URLSearchParams) {
  const size = Math.min(Number(query.get('per_page') ?? 25), 100);
  const start = (Number(query.get('page') ?? 1) - 1) * size;
  return items.slice(start, start + size);
}

export const gameBackEnd: Routes<World> = {
  'GET /game/sports': (_, world) => ({ body: { competitions: world.competitions } }),
  'GET /game/:competition/:season/games/lobby/upcoming': inSeason(({ query }, { games }) => {
    const listed = games.filter((game) => game.is_public && !game.is_started && isOpen(game)).sort(byPopularity);
    return { body: { leagues: pageOf(listed, query) } };
  }),
};
