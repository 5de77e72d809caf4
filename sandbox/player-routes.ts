// The game back end's players, with their prices, events and charts. Prices and most scores are sent encrypted.
import { forUser, inSeason, notFound, refuseTeam, withMalformedItems } from './answers';
import type { Answer, Routes } from './http';
import { isRunning, type PickedTeam, teamById, teamOf } from './picked-teams';
import { protect } from './protect';
import { Random } from './random';
import { eventsSoFar, periodById, pricesOf, scoreOf, streaksOf } from './scores';
import type { ScoringEvent } from './seed/events';
import type { Period } from './seed/periods';
import type { Player } from './seed/players';
import { type SeasonWorld, seasonKey, type World } from './world';

/**
 * Without a period, the scores cover the season so far. The replies keep the order of
 * `season.players`, and `autopick` relies on that.
 */
function playersReply(season: SeasonWorld, world: World, period: Period | undefined) {
  // Needed besides `events` even when a period is given, because the average and the streaks cover
  // the whole season.
  const allEvents = eventsSoFar(season, world);
  const events = period ? eventsSoFar(season, world, period) : allEvents;
  const livePeriod = period ?? season.periods.find(isRunning);
  // For a period that isn't running the list stays empty, so its players have a live score of 0
  // whatever their score is.
  const liveEvents = livePeriod && isRunning(livePeriod) ? eventsSoFar(season, world, livePeriod) : [];
  return season.players.map((player) => {
    // Takes out what must not reach the reply in plain form: `strength` is dropped, and prices,
    // selection and price chance are sent only through `protect`.
    const { strength: _, prices, selection_percentage, price_change_probability: chance, profile, ...facts } = player;
    const position = season.positions.find(({ id }) => id === player.position_id);
    const { price, earlierPrices } = pricesOf(season, player, period);
    const score = scoreOf(events, player.id);
    // The average divides by the number of earlier prices, at least 1 so that a new season doesn't
    // divide by 0: 97 points over 4 give 24.3. The signed price chance is split in two: -30
    // becomes 30 down and 0 up. The last key depends on the position, so one named "Driver" gives
    // "driver_data".
    return {
      ...facts,
      team_abbreviation: season.teams.find(({ id }) => id === player.team_id)?.abbreviation,
      position: position?.name,
      position_abbreviation: position?.abbreviation,
      profile_image: { url: null },
      headshot: { player_list: null },
      num_fixtures_in_gameweek: period?.matches.length ?? 0,
      points_per_grouping_entity:
        Math.round((scoreOf(allEvents, player.id) / Math.max(1, earlierPrices.length)) * 10) / 10,
      price: protect(String(price)),
      season_prices: protect(earlierPrices.toReversed()),
      score: protect(String(score)),
      live_score: scoreOf(liveEvents, player.id),
      season_score: protect(String(score)),
      current_price_change_info: protect({
        current_selection_percentage: selection_percentage,
        probability_price_down_percentage: Math.max(0, -chance),
        probability_price_up_percentage: Math.max(0, chance),
      }),
      streaks_info: protect(streaksOf(season, player, allEvents)),
      [`${position?.name.toLowerCase()}_data`]: profile,
    };
  });
}

/** Fills the empty places, each with the most expensive player within an equal share of the budget that is left. */
function autopick(query: URLSearchParams, season: SeasonWorld, world: World, period: Period | undefined): Answer {
  const positions = query.getAll('empty_positions[]');
  const pickedIds = new Set(query.getAll('already_picked_player_ids[]').map(Number));
  const replies = playersReply(season, world, undefined);
  // Replies are matched by index, so this must come before the filter and the sort. Prices are
  // read anew because those in the replies are encrypted. The ascending order serves the choice
  // below.
  const byPrice = season.players
    .map((player, index) => ({ player, reply: replies[index], price: pricesOf(season, player, period).price }))
    .filter(({ player }) => !player.hidden && !player.deleted_in_feed)
    .sort((one, other) => one.price - other.price);
  // A missing parameter counts as 0. A text that is no number gives NaN, which fails the last
  // check, so the request is refused.
  let budget = Number(query.get('budget_remaining'));
  const chosen = positions.flatMap((position, index) => {
    const candidates = byPrice.filter(
      ({ player, reply }) => reply?.position_abbreviation?.toLowerCase() === position && !pickedIds.has(player.id),
    );
    // With 30 left for 3 places, the first may cost up to 10. If it costs 8, the next may cost 22
    // / 2 = 11, so savings pass on. If nobody fits the share, the cheapest is taken, which can
    // overdraw the budget; that is checked at the end.
    const choice = candidates.findLast(({ price }) => price <= budget / (positions.length - index)) ?? candidates[0];
    // Leaves the place empty, so the count at the end differs and the whole request is refused.
    if (!choice) return [];
    pickedIds.add(choice.player.id);
    budget -= choice.price;
    return [choice.reply];
  });
  // Allows for rounding errors of the repeated subtraction: 0.3 less three times 0.1 ends slightly
  // below 0, though the budget was met exactly.
  const isDone = positions.length > 0 && chosen.length === positions.length && budget > -0.001;
  return isDone ? { body: { data: chosen } } : refuseTeam('No players found within the budget');
}

/** An event as the back end sends it, without the time from which it counts. */
export const eventReply = ({ at: _, ...event }: ScoringEvent) => event;

/**
 * Takes the period from the team itself, so each team is matched with the events of its own period
 * only.
 */
const eventsOfTeam = (season: SeasonWorld, world: World, { game_period_id, picks }: PickedTeam) =>
  eventsSoFar(season, world, periodById(season, game_period_id))
    .filter((event) => picks.some((pick) => pick.player_id === event.player_id))
    .map(eventReply);

function scoresByPeriod(season: SeasonWorld, world: World, playerId: number) {
  const events = eventsSoFar(season, world).filter((event) => event.player_id === playerId);
  // Periods in which the player has no events yet are left out. In those that remain, each match
  // is listed, with an empty list if he has none there.
  return season.periods
    .filter((period) => events.some((event) => event.game_period_id === period.id))
    .map(({ matches }) => {
      const eventsOf = (match: number) => events.filter((event) => event.match_id === match).map(eventReply);
      const breakdown = matches.map((match) => [match.id, { events: eventsOf(match.id) }]);
      return { events: { match_breakdown: Object.fromEntries(breakdown) } };
    });
}

/**
 * Reads `season.events` directly, without the limit to events so far, and keeps periods without
 * events. Its caller looks the season up by the name in the query.
 */
function scoresByRaceWeek(season: SeasonWorld, playerId: number) {
  return season.periods.map((period) => ({
    raceweek_number: period.order,
    events_breakdown: [
      {
        events: season.events
          .filter((event) => event.player_id === playerId && event.game_period_id === period.id)
          .map(eventReply)
          .map(({ game_period_id: _, match_id: __, ...event }) => ({
            ...event,
            raceweek_number: period.order,
            race_name: period.name,
            race_short_name: period.short_name,
            country_iso: period.country_iso,
          })),
      },
    ],
  }));
}

const CHART_HOURS = 48;

/** How the price and the sentiment have moved: a value for each hour, up to the current ones. */
function chartReply(season: SeasonWorld, player: Player) {
  // Both walks below draw from this one generator, the prices first.
  const random = new Random(player.id);
  // Walks back in time from the current value and records each value before it changes. The list
  // therefore starts with the current one, and reversing it puts that last.
  const randomWalk = (current: number, step: number) => {
    let value = current;
    const values = Array.from({ length: CHART_HOURS }, () => {
      const point = value;
      value -= random.between(-step, step + 1);
      return point;
    });
    return values.reverse();
  };
  // Walks in whole thousandths to avoid decimal drift: 20.5 becomes 20500, and a step of 30 stands
  // for 0.03.
  const prices = randomWalk(Math.round(pricesOf(season, player).price * 1000), 30).map((price) => price / 1000);
  // Cut to the range after the walk, so the walk itself may leave it and come back.
  const sentiment = randomWalk(player.price_change_probability, 6).map((value) => Math.max(-100, Math.min(value, 100)));
  return {
    player_id: player.id,
    chart_data: { sentiment: protect(sentiment.join('|')), price: protect(prices.join('|')) },
  };
}

/**
 * Takes the id as it stands in the address. If it is missing, Number gives NaN, which equals no
 * player's id.
 */
const playerById = ({ players }: SeasonWorld, id: string | undefined) =>
  players.find((player) => player.id === Number(id));

export const playerRoutes: Routes<World> = {
  'GET /game/:competition/:season/players': inSeason(({ query }, season, world) => {
    const id = query.get('game_period_id');
    const period = periodById(season, id);
    // Comes before the check for an unknown period, so an autopick is answered even then, without
    // a period.
    if (query.get('autopick') === 'true') return autopick(query, season, world, period);
    if (id && !period) return notFound;
    const players = playersReply(season, world, period);
    return { body: { data: withMalformedItems(players, { display_name: '' }, { price: 'soon' }) } };
  }),
  'GET /game/:competition/:season/events': inSeason(({ query }, season, world) => {
    // The id holds user, slot and period, so this also finds teams that were carried over and
    // never saved for that period.
    const team = teamById(season, world, Number(query.get('picked_team_global_id')));
    return team ? { body: { events: eventsOfTeam(season, world, team) } } : notFound;
  }),
  'GET /game/:competition/:season/events/for_slot': forUser(({ query }, season, user, world) => {
    // The empty list drops periods for which the slot has no team. Each of the others brings its
    // own picks, so transfers between periods are respected.
    const teams = season.periods.flatMap(
      (period) => teamOf(season, user.external_id, Number(query.get('slot')), period) ?? [],
    );
    return { body: { events: teams.flatMap((team) => eventsOfTeam(season, world, team)) } };
  }),
  'GET /game/:competition/:season/players/:id/game_periods_scores': inSeason(({ params }, season, world) => {
    const player = playerById(season, params.id);
    return player ? { body: { game_periods_scores: scoresByPeriod(season, world, player.id) } } : notFound;
  }),
  'GET /game/:competition/:season/players/:id/historical_events': inSeason(({ params, query }, season, world) => {
    // The season in the path gives only the competition; the one to show is named in the query.
    // Without a name the key matches no real season name.
    const pastSeason = world.seasons.get(seasonKey(season.competition, query.get('season_name') ?? ''));
    const player = pastSeason && playerById(pastSeason, params.id);
    return player ? { body: { historical_events: scoresByRaceWeek(pastSeason, player.id) } } : notFound;
  }),
  'GET /game/:competition/:season/sentiment_charts': inSeason(({ query }, season) => {
    const ids = query.getAll('player_ids[]').map(Number);
    // Replies in the order of `season.players`, not of the query. Unknown ids are skipped, and an
    // id given twice brings one chart.
    return { body: season.players.filter(({ id }) => ids.includes(id)).map((one) => chartReply(season, one)) };
  }),
};
