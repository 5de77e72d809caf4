// Finds the games for a list of the lobby, by its request's parameters.
import { toPlainLetters } from './answers';
import type { Game } from './seed/games';

/**
 * Turns a request's parameters into tests, keeps the public games that pass them all, and sorts
 * these. Parameters without an entry in `filters` are ignored there. The two `only_…_leagues`
 * parameters are read separately because they widen each other: with both, a league of either kind
 * matches.
 */
type Predicate = (game: Game) => boolean;

/** 6 for the sixth weekend, 6.01 and 6.02 for its days, whose ids are 601 and 602. */
const seasonOrderOf = (periodId: number) => (periodId > 100 ? periodId / 100 : periodId);

/**
 * A name that isn't listed here gives undefined, which fails `every`, so an unknown attribute
 * finds no games.
 */
const attributes: Record<string, Predicate> = {
  featured: (game) => game.is_featured,
  prized: (game) => game.has_prizes,
  one_on_one: (game) => game.is_one_on_one,
  multiplayer: (game) => !game.is_one_on_one,
};

/**
 * "Finished" is tested first, as a finished game may also be marked as started. Being in play has
 * no influence.
 */
const statusOf = (game: Game) => (game.is_finished ? 'finished' : game.is_started ? 'started' : 'upcoming');
const isFor = (game: Game, kind: 'team' | 'country') => game.league_mapping_type === kind;

/** Tests by parameter; absent ones narrow nothing. */
const filters: Record<string, (value: string) => Predicate> = {
  statuses: (value) => (game) => statusOf(game) === value,
  search: (value) => (game) => toPlainLetters(game.name).includes(toPlainLetters(value)),
  league_contest_filter: (value) => (game) => game.is_contest === (value === 'contest'),
  show_country_leagues: (value) => (game) => value === 'true' || !isFor(game, 'country'),
  show_team_leagues: (value) => (game) => value === 'true' || !isFor(game, 'team'),
  only_in_play: (value) => (game) => value !== 'true' || game.is_in_play,
  from_game_period_id: (value) => (game) => seasonOrderOf(game.start_game_period_id) >= Number(value),
  // Rounding down includes a weekend's days: a contest that ends in period 602 has 6.02, which
  // becomes 6 and passes a limit of 6.
  to_game_period_id: (value) => (game) => Math.floor(seasonOrderOf(game.end_game_period_id)) <= Number(value),
  attributes: (value) => (game) => value.split('|').every((name) => attributes[name]?.(game)),
  slate_types: (value) => (game) => value.split('|').includes(String(game.slate)),
  // One shared id is enough, but it has to be exact: 6 doesn't match a game that lists only 601.
  game_period_ids: (value) => (game) => value.split('|').some((id) => game.game_period_ids.includes(Number(id))),
  limit_entries_to: (value) => (game) => value.split('|').includes(String(game.multi_entry_limit)),
};

/**
 * All of these sort upwards; `searchGames` reverses the result for "desc".
 */
const sorts: Record<string, (a: Game, b: Game) => number> = {
  popularity: (a, b) => a.league_entrants_count - b.league_entrants_count,
  trending: (a, b) => a.trending_now_value - b.trending_now_value || a.league_entrants_count - b.league_entrants_count,
  startDate: (a, b) => seasonOrderOf(a.start_game_period_id) - seasonOrderOf(b.start_game_period_id),
  name: (a, b) => a.name.localeCompare(b.name),
};

export function searchGames(games: readonly Game[], query: URLSearchParams): Game[] {
  const predicates = Object.entries(filters).flatMap(([name, filter]) =>
    query.has(name) ? [filter(query.get(name) ?? '')] : [],
  );
  const onlyKinds = (['country', 'team'] as const).filter((kind) => query.get(`only_${kind}_leagues`) === 'true');
  // `filter` makes a new array, so sorting and reversing in place leave the season's own order
  // alone.
  const matches = games.filter(
    (game) =>
      game.is_public &&
      predicates.every((test) => test(game)) &&
      (!onlyKinds.length || onlyKinds.some((kind) => isFor(game, kind))),
  );
  const [field = '', direction] = (query.get('sort_by') ?? 'popularity:desc').split(':');
  // An unknown field sorts by name. Without `sort_by`, the most popular games come first.
  matches.sort(sorts[field] ?? sorts.name);
  return direction === 'desc' ? matches.reverse() : matches;
}
