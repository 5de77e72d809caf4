// The events with which players score in a season. Answers have only those up to their time.
import { Random } from '../random';
import type { Fixture, Round } from './periods';
import { CONSTRUCTOR_POSITION, DRIVER_POSITION, type Player } from './players';

/**
 * Makes up the results of a season, fixture by fixture, from a seeded generator. Drivers are
 * ranked by strength and luck, and get events for overtakes and for their place; the constructors'
 * events are then summed up from those for places. An event is worth `count * points_per_event`.
 * All are made in advance with the time from which they count, so that a reader can leave out the
 * later ones.
 */
export interface ScoringEvent {
  game_period_id: number;
  match_id: number;
  round: Round;
  player_id: number;
  event_name: string;
  friendly_name: string;
  count: number;
  points_per_event: number;
  /** The time from which it counts. */
  at: string;
}

/**
 * A round that is missing here has no events. Each one listed needs a name below, too.
 */
const pointsOfPlace: Partial<Record<Round, readonly number[]>> = {
  race: [25, 18, 15, 12, 10, 8, 6, 4, 2, 1],
  sprint_qualifying: [8, 7, 6, 5, 4, 3, 2, 1],
  qualifying: [10, 9, 8, 7, 6, 5, 4, 3, 2, 1],
};

const sessionNames: Partial<Record<Round, string>> = {
  race: 'Race',
  sprint_qualifying: 'Sprint',
  qualifying: 'Qualifying',
};

const HOUR = 3_600_000;
/**
 * Takes fractions: 0.8 hours after 14:00 is 14:48. The result is ISO text in UTC, which sorts by
 * time when compared as text.
 */
const timeAfter = (fixture: Fixture, hours: number) =>
  new Date(Date.parse(fixture.kickoff_at) + hours * HOUR).toISOString();

export function seedEvents(players: readonly Player[], fixtures: readonly Fixture[], season: number): ScoringEvent[] {
  // The same season, players and fixtures give the same events again. This depends on the order of
  // draws, so an additional one changes all that follow.
  const random = new Random(season * 7);
  const drivers = players.filter((player) => player.position_id === DRIVER_POSITION);
  return fixtures.flatMap((fixture) => {
    const points = pointsOfPlace[fixture.round];
    if (!points) return [];
    // The lowest sum wins. Luck adds 0 to 9, so a driver with a strength of 3 can lose to one with
    // 10, but not to one with 13.
    const times = drivers.map((driver) => ({ driver, time: driver.strength + random.between(0, 90) / 10 }));
    const ranking = times.sort((a, b) => a.time - b.time).map(({ driver }) => driver);
    const common = { game_period_id: fixture.game_period_id, match_id: fixture.id, round: fixture.round };
    const event = (
      player: Player,
      event_name: string,
      friendly_name: string,
      count: number,
      points_per_event: number,
      at: string,
    ) =>
      ({
        ...common,
        player_id: player.id,
        event_name,
        friendly_name,
        count,
        points_per_event,
        at,
      }) satisfies ScoringEvent;
    // A driver who is out keeps the place in the ranking, so those behind don't move up, and also
    // keeps the overtakes. Places without points still get an event, worth 0, which ends a streak.
    const events = ranking.flatMap((driver, index) => {
      const isOut = fixture.round === 'race' && random.chance(0.06);
      const overtakes = fixture.round === 'qualifying' ? 0 : random.between(0, 6);
      // The first half gets the odd one: 5 overtakes become 3 and 2, worth 1.5 and 1 points. A
      // half without any has no event.
      const earlyOvertakes = Math.ceil(overtakes / 2);
      /** Overtakes are counted in each half of a race. */
      const halves = [
        [earlyOvertakes, 0.8],
        [overtakes - earlyOvertakes, 1.1],
      ] as const;
      return [
        ...halves.flatMap(([count, hours]) =>
          count ? [event(driver, 'overtake', 'Overtakes', count, 0.5, timeAfter(fixture, hours))] : [],
        ),
        isOut
          ? event(driver, 'not_classified', 'Not classified', 1, -15, timeAfter(fixture, 1.2))
          : event(
              driver,
              `${fixture.round}_p${index + 1}`,
              `${sessionNames[fixture.round]} P${index + 1}`,
              1,
              points[index] ?? 0,
              timeAfter(fixture, 1.9),
            ),
      ];
    });
    return [
      ...events,
      ...teamEvents(players, events, fixture.round).map((row) => event(...row, timeAfter(fixture, 2))),
    ];
  });
}

/** A constructor scores the points of its two drivers, without those for overtakes. */
const teamEvents = (players: readonly Player[], events: readonly ScoringEvent[], round: Round) =>
  players
    .filter((player) => player.position_id === CONSTRUCTOR_POSITION)
    .map((team) => {
      const drivers = players.filter(
        (player) => player.team_id === team.team_id && player.position_id === DRIVER_POSITION,
      );
      // Places have a count of 1, so adding `points_per_event` is enough. A second place and a
      // driver who is out give 18 - 15 = 3.
      const places = events.filter(
        (one) => one.event_name !== 'overtake' && drivers.some(({ id }) => id === one.player_id),
      );
      const points = places.reduce((sum, one) => sum + one.points_per_event, 0);
      // In the order of the parameters of `event`; the caller adds the time.
      return [team, `${round}_team`, `${sessionNames[round]}, both drivers`, 1, points] as const;
    });
