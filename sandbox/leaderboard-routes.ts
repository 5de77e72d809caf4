// The leaderboards of games, computed from the events up to the time of the request.
import { currentPeriod } from './advance';
import { globalIdOf, inSeason, notFound, toPlainLetters, userOf, withMalformedItems } from './answers';
import { usedBoosterIds } from './boosters';
import type { Routes, SandboxRequest } from './http';
import { budgetOf, pickedScore, teamOfEntrant } from './picked-teams';
import { eventsSoFar, periodById } from './scores';
import { type Entrant, entrantsOf, generatedTeam, teamNameOf } from './seed/entrants';
import type { Game } from './seed/games';
import { isGenerated } from './seed/users';
import type { SeasonWorld, World } from './world';

/**
 * Answers three routes about the standings of a game. Each handler finds the game from the query,
 * ranks its entrants anew from the events so far, and turns standings into reply lines with team,
 * budget and boosters. No ranking is kept between requests, so a reply follows the sandbox's
 * state. The exported rank lookup goes through the same ranking, so it agrees with the
 * leaderboard. The word below takes the place of a period id where all periods count.
 */
const OVERALL = 'overall';

/** What every player has scored in some game periods, or in days of them. */
function pointsByPlayer(season: SeasonWorld, world: World, periodIds: readonly number[]) {
  // A set counts a match once, even if two of the periods contain it. An unknown period adds no
  // matches.
  const matches = new Set(periodIds.flatMap((id) => periodById(season, id)?.matches.map((match) => match.id) ?? []));
  const points = new Map<number, number>();
  // Adds up per player: 2 events at 5 points add 10 to the sum so far. Players without events get
  // no entry, so readers of the map default to 0.
  for (const { match_id, player_id, count, points_per_event } of eventsSoFar(season, world))
    if (matches.has(match_id)) points.set(player_id, (points.get(player_id) ?? 0) + count * points_per_event);
  return points;
}

interface Standing extends Entrant {
  score: number;
  rank: number;
}

/** All entrants of a game, ranked by their points in a game period, or in all that the game covers. */
function standingsOf(season: SeasonWorld, game: Game, period: string, world: World): Standing[] {
  // Ids are compared as text, since the period comes from a query. A period outside the game
  // leaves an empty list, so everyone scores 0 and shares rank 1.
  const periods = game.game_period_ids.filter((id) => period === OVERALL || String(id) === period);
  const points = pointsByPlayer(season, world, periods);
  // Stored teams are scored period by period, while a generated entrant has one team for all
  // periods and can use the points summed above.
  const scoreOf = (entrant: Entrant) => {
    if (!isGenerated(entrant.user))
      return periods.reduce((sum, id) => sum + pickedScore(season, world, entrant, id), 0);
    // The first player is the turbo driver.
    const scores = generatedTeam(season, entrant).map(({ id }, index) => (points.get(id) ?? 0) * (index ? 1 : 2));
    // Points of 10, 4 and 3 give 20 + 4 + 3 = 27.
    return scores.reduce((sum, score) => sum + score, 0);
  };
  // Equal scores are ordered by user id, so that the order of the lines doesn't vary between
  // requests.
  const sorted = entrantsOf(season, game, world.users)
    .map((entrant) => ({ ...entrant, score: scoreOf(entrant) }))
    .sort((a, b) => b.score - a.score || a.user.id - b.user.id);
  // Equal scores share a rank and the next one skips: 50, 40, 40, 30 become 1, 2, 2, 4.
  let rank = 1;
  return sorted.map((entrant, index) => {
    if (entrant.score !== sorted[index - 1]?.score) rank = index + 1;
    return { ...entrant, rank };
  });
}

/**
 * Users are compared by reference, so both entrants must come from the same world. The slot tells
 * apart the teams of one user.
 */
const isSame = (a: Entrant, b: Entrant) => a.user === b.user && a.slot === b.slot;

/**
 * Gives -1 if the entrant isn't in the game.
 */
export const rankOf = (season: SeasonWorld, game: Game, entrant: Entrant, world: World) =>
  standingsOf(season, game, OVERALL, world).find((one) => isSame(one, entrant))?.rank ?? -1;

/** Contains the entrant's team of the period, or else the current one; in a contest, the one that was picked for it. */
function rankingReply(season: SeasonWorld, game: Game, standing: Standing, periodId = OVERALL) {
  const { user, slot, score, rank } = standing;
  const teamPeriodId = game.is_contest ? game.start_game_period_id : periodId;
  const period = periodById(season, teamPeriodId) ?? currentPeriod(season);
  // Without a team, the reply falls back to a name made from the standing, a budget of 0 and no
  // boosters for the period.
  const team = teamOfEntrant(season, standing, period);
  return {
    rank,
    score,
    slot,
    user_global_id: globalIdOf(user),
    user_country: user.sign_in_country_iso,
    username: user.username,
    team_name: team?.name ?? teamNameOf(standing),
    is_verified_entrant: user.id % 5 !== 0,
    total_budget: team ? budgetOf(season, team, period) : 0,
    overall_used_booster_ids: usedBoosterIds(
      season,
      season.pickedTeams.filter((one) => one.user_external_id === user.external_id && one.slot === slot),
    ),
    this_game_period_used_booster_ids: usedBoosterIds(season, team ? [team] : []),
  };
}

/**
 * The lines of a leaderboard may have the current game period's id, whichever period it is about. Here, those of every second game do, so
 * that the app is tried with both.
 */
const withCurrentPeriod = (season: SeasonWorld, { id }: Game, item: ReturnType<typeof rankingReply>) =>
  id % 2 ? item : { ...item, game_period_id: currentPeriod(season).id };

/**
 * A missing parameter is null and equals no text, so it matches no game and no entrant.
 */
function requestedEntrant({ query }: SandboxRequest, season: SeasonWorld) {
  const game = season.games.find(({ id }) => String(id) === query.get('league_id'));
  const isEntrant = ({ user, slot }: Entrant) =>
    globalIdOf(user) === query.get('user_global_id') && String(slot) === query.get('slot');
  return { game, isEntrant };
}

const root = '/game/:competition/:season';

export const leaderboardRoutes: Routes<World> = {
  [`GET ${root}/leaderboards/leagues`]: inSeason((request, season, world) => {
    const { game } = requestedEntrant(request, season);
    if (!game) return notFound;
    const period = request.query.get('game_period_id') ?? OVERALL;
    const standings = standingsOf(season, game, period, world);
    const pageSize = season.season.leaderboard_page_size;
    const search = toPlainLetters(request.query.get('search') ?? '');
    const itemOf = (standing: Standing) =>
      withCurrentPeriod(season, game, rankingReply(season, game, standing, period));
    // Lines are made for all entrants before any cut, so a search also finds those beyond the
    // first page, with their rank in the whole game.
    const items = standings.map(itemOf);
    // The line break between the two names keeps a search text from matching across the end of one
    // and the start of the other.
    if (search)
      return {
        body: items
          .filter((item) => toPlainLetters(`${item.team_name}\n${item.username}`).includes(search))
          .slice(0, pageSize),
      };
    // Taken from the whole ranking, so that users see their positions even if these aren't on the
    // page.
    const ownStandings = standings.filter(({ user }) => user === userOf(request, world));
    return {
      body: {
        leaderboard: {
          entrants_count: game.league_entrants_count,
          max_points: standings[0]?.score ?? 0,
          min_points: standings.at(-1)?.score ?? 0,
          leaderboard_entrants: withMalformedItems(items.slice(0, pageSize)),
          my_positions: Object.fromEntries(ownStandings.map((standing) => [`slot_${standing.slot}`, itemOf(standing)])),
        },
      },
    };
  }),
  [`GET ${root}/leaderboards/league/history`]: inSeason((request, season, world) => {
    const { game, isEntrant } = requestedEntrant(request, season);
    if (!game) return notFound;
    const begunPeriods = season.periods.filter(
      (period) => game.game_period_ids.includes(period.id) && period.state !== 'default',
    );
    // Each period is ranked by itself, so a line has the rank and score of that period alone. An
    // entrant who isn't in the game gets an empty list.
    const history = begunPeriods.flatMap(({ id }) =>
      standingsOf(season, game, String(id), world)
        .filter(isEntrant)
        .map((standing) => ({
          ...rankingReply(season, game, standing, String(id)),
          game_period_id: id,
          league_id: game.id,
        })),
    );
    return { body: { [`slot_${request.query.get('slot')}`]: history } };
  }),
  [`GET ${root}/league_entrants/summary`]: inSeason((request, season, world) => {
    const { game, isEntrant } = requestedEntrant(request, season);
    // A missing game and a missing entrant both end in the same reply below.
    const standing = game && standingsOf(season, game, OVERALL, world).find(isEntrant);
    if (!standing) return notFound;
    const { rank, score, slot, user_global_id, total_budget } = rankingReply(season, game, standing);
    return { body: { league_entrant: { rank, score, slot, user_global_id, total_budget } } };
  }),
};
