// Lets the seasons follow the time: a weekend locks, is live, is reviewed and has its results, then the next one is current. Runs
// before every answer, so that moving the sandbox's clock shows what a user would see then.
import type { Calendar, Period } from './seed/periods';
import type { SeasonWorld, World } from './world';

const REVIEW_MS = 9 * 3_600_000;

function stateAt(period: Period, now: number): Period['state'] {
  if (period.cancelled) return 'cancelled';
  if (now < Date.parse(period.starts_at)) return 'default';
  const end = Date.parse(period.ends_at);
  if (now < end) return 'live';
  return now < end + REVIEW_MS ? 'review' : 'results';
}

export const isOver = ({ state }: Period) => state === 'results' || state === 'cancelled';

/** The period that users pick teams for, or that is running; the last one once the season is over. */
export const currentPeriod = ({ periods }: Pick<SeasonWorld, 'periods'>) =>
  (periods.find((period) => !isOver(period)) ?? periods.at(-1)) as Period;

export function advancePeriods({ periods, shortPeriods }: Calendar, now: number) {
  for (const period of [...periods, ...shortPeriods]) period.state = stateAt(period, now);
}

export function advanceSeason(season: SeasonWorld, now: number) {
  const { periods, shortPeriods, games } = season;
  advancePeriods(season, now);
  const byId = new Map([...periods, ...shortPeriods].map((period) => [period.id, period]));
  for (const game of games) {
    const first = byId.get(game.start_game_period_id);
    game.is_in_play = first?.parent_game_period_id !== undefined && first.state === 'live';
    game.is_started = first?.state !== 'default' && !game.is_in_play;
    const last = byId.get(game.end_game_period_id);
    game.is_finished = last !== undefined && isOver(last);
  }
}

export function advance(world: World, now: number) {
  world.now = now;
  for (const season of world.seasons.created()) advanceSeason(season, now);
}
