// Leagues of countries and teams. Users don't enter them: they are in those of their current country and favourite team.
import { currentPeriod, isOver } from './advance';
import { addEntry, hasRoom, removeEntry } from './seed/entrants';
import { type Game, newGame } from './seed/games';
import type { GameUser } from './seed/users';
import type { SeasonWorld } from './world';

type Kind = 'country' | 'team';

const countryNames = new Intl.DisplayNames('en', { type: 'region' });

/** The league covers the current game period and all later ones. */
function createLeague(season: SeasonWorld, kind: Kind, targetId: string): Game {
  const ids = season.periods.filter((period) => !isOver(period)).map(({ id }) => id);
  const name =
    kind === 'country' ? countryNames.of(targetId) : season.teams.find(({ id }) => String(id) === targetId)?.name;
  const game = newGame(season.games, {
    name: `${name} League`,
    start_game_period_id: ids[0],
    end_game_period_id: ids.at(-1),
    game_period_ids: ids,
    league_mapping_type: kind,
    league_mapping_type_param: targetId,
    country_whitelist: kind === 'country' ? targetId : undefined,
    created_at: season.periods[0]?.starts_at,
  });
  season.games.push(game);
  return game;
}

/** `targetId` is the code of a country, or the number of a team. */
export function moveToLeagues(season: SeasonWorld, user: GameUser, kind: Kind, targetId: string) {
  if (isOver(currentPeriod(season))) return;
  const leagues = season.games.filter((game) => game.league_mapping_type === kind && !game.is_finished);
  const entryOf = ({ id }: Game) =>
    season.entries.find((entry) => entry.league_id === id && entry.user_external_id === user.external_id);
  const isTarget = (game: Game) => game.league_mapping_type_param === targetId;
  for (const game of leagues) {
    const entry = entryOf(game);
    if (entry && !isTarget(game)) removeEntry(season, game, entry);
  }
  const joinable = leagues.filter((game) => isTarget(game) && (entryOf(game) || hasRoom(game)));
  for (const game of joinable.length ? joinable : [createLeague(season, kind, targetId)])
    if (!entryOf(game)) addEntry(season, game, user, 1);
}
