// The game back end's competitions, seasons, game periods, sessions, circuits and standings.
import { currentPeriod, isOver } from './advance';
import { inSeason, notFound, periodReply, withMalformedItems } from './answers';
import type { Routes } from './http';
import { isRunning } from './picked-teams';
import { championshipPoints, eventsSoFar, periodById } from './scores';
import type { Period } from './seed/periods';
import { CONSTRUCTOR_POSITION, DRIVER_POSITION, type Player } from './seed/players';
import { teamScores } from './summary-routes';
import type { SeasonWorld, World } from './world';

/** The back end spells practice sessions like this. */
const sessionKeys = { practice_1: 'pratice_one', practice_2: 'pratice_two', practice_3: 'pratice_three' } as const;

/**
 * The Set keeps the order in which the sports first appear. Competitions A, B and C with sports x,
 * y and x give x with A and C, then y with B. The sport is dropped from each entry because the
 * slug of its group already tells it.
 */
function competitionsBySport({ competitions }: World) {
  const sports = [...new Set(competitions.map(({ sport }) => sport))];
  return sports.map((slug) => ({
    slug,
    competitions: competitions.filter((one) => one.sport === slug).map(({ sport: _, ...rest }) => rest),
  }));
}

function seasonReply(seasonWorld: SeasonWorld) {
  const { periods, season, games, positions } = seasonWorld;
  // Once the season is over this is the last period, which is why isOver(current) can stand for
  // the end of the whole season.
  const current = currentPeriod(seasonWorld);
  // Finds the place by object identity, so current must be an element of periods and not a copy.
  // After the last period this is undefined, which sets is_last_gameweek and makes the next id
  // null.
  const next = periods[periods.indexOf(current) + 1];
  return {
    slug: seasonWorld.competition,
    positions,
    current_partner_season: {
      ...season,
      season_start_date: periods[0]?.starts_at,
      is_season_finished: isOver(current),
      is_first_gameweek: current === periods[0],
      is_last_gameweek: !next,
      locked: current.state === 'live' || current.state === 'review',
      public_leagues_count: games.filter((game) => game.is_public).length,
      current_game_period: periodReply(current),
      next_game_period_id: next?.id ?? null,
      game_periods: periods.map(periodReply),
    },
  };
}

function circuitReply({ circuits, fixtures }: SeasonWorld, periodId: number) {
  // The route turns a missing circuit into a 404.
  const circuit = circuits.find((one) => one.game_period_id === periodId);
  if (!circuit) return undefined;
  const sessions = fixtures
    .filter((fixture) => fixture.game_period_id === periodId)
    .map(({ round, kickoff_at }) => [sessionKeys[round as keyof typeof sessionKeys] ?? round, kickoff_at]);
  const { game_period_id: _, ...facts } = circuit;
  // Each session becomes a field with its start time, so a fixture of round practice_1 gives
  // pratice_one. Rounds that sessionKeys doesn't list keep their own name.
  return { ...facts, circuit_image: { url: null }, ...Object.fromEntries(sessions) };
}

function standingsReply(season: SeasonWorld, world: World) {
  // Computed once, so that both rankings rest on the same events.
  const events = eventsSoFar(season, world);
  // Equal points get no shared place: 25, 18 and 18 become 1, 2 and 3, and the tied ones keep
  // their order from season.players. The filter makes a new array, so sorting leaves the season's
  // own list alone.
  const ranked = (position: number) =>
    season.players
      .filter((player) => player.position_id === position)
      .map((player: Player) => ({ player, points: championshipPoints(events, player) }))
      .sort((a, b) => b.points - a.points)
      .map(({ player, points }, index) => ({
        player_id: player.id,
        team_id: player.team_id,
        position_number: index + 1,
        championship_points: points,
      }));
  return {
    constructor_standings: ranked(CONSTRUCTOR_POSITION),
    driver_standings: withMalformedItems(ranked(DRIVER_POSITION)),
  };
}

/**
 * Without a period the scores are for the whole season, under id 0. A running period reports zeros
 * and its teams are not scored.
 */
const statsReply = (season: SeasonWorld, world: World, period: Period | undefined) => ({
  id: period?.id ?? 0,
  ...(period && { game_period_id: period.id }),
  ...(period && isRunning(period) ? { highest_score: 0, average_score: 0 } : teamScores(season, world, period)),
  updated_at: new Date(world.now).toISOString(),
});

export const calendarRoutes: Routes<World> = {
  'GET /game/sports': (_, world) => ({ body: competitionsBySport(world) }),
  'GET /game/:competition/:season/': inSeason((_, season) => ({ body: { partner_game: seasonReply(season) } })),
  'GET /game/:competition/:season/game_periods': inSeason(({ query }, { shortPeriods }) => {
    // Without the parameter this is 0, since Number(null) is 0, and only days with parent 0 would
    // match.
    const parent = Number(query.get('parent_game_period_id'));
    const days = shortPeriods.filter((one) => one.parent_game_period_id === parent);
    return { body: { game_periods: days.map(periodReply) } };
  }),
  'GET /game/:competition/:season/game_periods/:id/circuit': inSeason(({ params }, season) => {
    const circuit = circuitReply(season, Number(params.id));
    return circuit ? { body: circuit } : notFound;
  }),
  'GET /game/:competition/:season/matches': inSeason(({ query }, season) => {
    // An unknown period leaves ids undefined and leads to a 404, while a known one without matches
    // still gives a list.
    const ids = periodById(season, query.get('game_period_id'))?.matches.map(({ id }) => id);
    const fixtures = season.fixtures.filter(({ id }) => ids?.includes(id));
    return ids ? { body: withMalformedItems(fixtures.map(({ game_period_id: _, ...fixture }) => fixture)) } : notFound;
  }),
  'GET /game/:competition/:season/teams': inSeason((_, { teams }) => ({
    body: withMalformedItems(teams, { name: '' }, { primary_colour_hex: 'red' }),
  })),
  'GET /game/:competition/:season/standings': inSeason((_, season, world) => ({ body: standingsReply(season, world) })),
  'GET /game/:competition/:season/gameweek_stats': inSeason(({ query }, season, world) => {
    const id = query.get('game_period_id');
    const period = periodById(season, id);
    // Tells a missing id from an unknown one: none asks for the season's figures, an unknown one
    // gets a 404.
    return id && !period ? notFound : { body: statsReply(season, world, period) };
  }),
};
