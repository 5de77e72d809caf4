// Events, points, streaks and prices at the time of a request, for a game period, a day of one, or the season.
import { currentPeriod } from './advance';
import type { ScoringEvent } from './seed/events';
import type { Period, Round } from './seed/periods';
import { DRIVER_POSITION, type Player } from './seed/players';
import type { SeasonWorld, World } from './world';

export const periodById = ({ periods, shortPeriods }: SeasonWorld, id: number | string | null): Period | undefined =>
  [...periods, ...shortPeriods].find((period) => period.id === Number(id));

export function eventsSoFar(season: SeasonWorld, { now }: World, period?: Period): ScoringEvent[] {
  const matches = period && new Set(period.matches.map(({ id }) => id));
  const until = new Date(now).toISOString(); // compared as text: parsing each event's time took a third of all answers' time
  return season.events.filter(({ at, match_id }) => at <= until && (matches?.has(match_id) ?? true));
}

export const scoreOf = (events: readonly ScoringEvent[], playerId: number) =>
  events.reduce((sum, event) => (event.player_id === playerId ? sum + event.count * event.points_per_event : sum), 0);

const isSessionResult = ({ event_name }: ScoringEvent) => event_name !== 'overtake';

/** How many sessions of a kind in a row have brought a player points. At `target + 1`, the streak is complete, and the next one begins. */
export function streakOf(events: readonly ScoringEvent[], player: Player, round: Round | string, target: number) {
  let count = 0;
  for (const event of events) {
    if (event.player_id !== player.id || event.round !== round || !isSessionResult(event)) continue;
    count = event.points_per_event > 0 ? (count % (target + 1)) + 1 : 0;
  }
  return count;
}

/** Points of the championship itself, only for places in races and sprints. */
export const championshipPoints = (events: readonly ScoringEvent[], player: Player) =>
  scoreOf(
    events.filter((event) => isSessionResult(event) && event.round !== 'qualifying' && event.points_per_event > 0),
    player.id,
  );

const isSecondDay = ({ parent_game_period_id, order }: Period) => parent_game_period_id !== undefined && order === 2;

/** A player's price in a period, and those of the periods before it. For lineups of a second day, all players cost a tenth more. */
export function pricesOf(season: SeasonWorld, { prices }: Player, period: Period = currentPeriod(season)) {
  const id = Math.min(period.parent_game_period_id ?? period.id, currentPeriod(season).id); // later prices aren't known yet
  const price = prices.find((entry) => entry.game_period_id === id)?.price ?? 0;
  return {
    price: isSecondDay(period) ? Math.round(price * 11) / 10 : price,
    earlierPrices: prices.filter((entry) => entry.game_period_id < id),
  };
}

export const streaksOf = (season: SeasonWorld, player: Player, events: readonly ScoringEvent[]) =>
  Object.entries(season.season.streak_types).map(([type, { round, targets }]) => ({
    type,
    progress: streakOf(events, player, round, targets[player.position_id === DRIVER_POSITION ? 'dr' : 'cr'] ?? 0),
  }));
