// Sums of scoring events, the same on all screens that explain points.
import { type BoostedPlayers, boostedScore } from './boosters';

/** Null if there are none, as for a cancelled race. Undefined while they load. */
export type Points = number | null | undefined;

/** What one kind of event has brought: points of a single occurrence, and how often it happened. */
interface ScoredEvent {
  points: number;
  count: number;
}

interface NamedEvent extends ScoredEvent {
  type: string;
  name: string;
}

export interface EventLine {
  type: string;
  name: string;
  count: number;
  /** Of all occurrences. */
  total: number;
}

/** Rounded to hundredths, as points are shown: with a tiny floating-point error, even a sum of 0 would get a sign and a colour. */
export const sumOf = (points: readonly number[]): number =>
  Math.round(points.reduce((sum, one) => sum + one, 0) * 100) / 100;

export const pointsOf = (events: readonly ScoredEvent[]): number =>
  sumOf(events.map(({ points, count }) => points * count));

export type ScoredTeam = BoostedPlayers & { deductedScore: number };

/**
 * A team's points with its boosters: of each player (`byPlayer`), in all (`score`), and less the cost of substitutions
 * (`gameweekScore`). The points in `alreadyBoosted` include the boosters already.
 */
export function teamScore(
  players: ReadonlyMap<string, number>,
  team: ScoredTeam,
  boosters: Parameters<typeof boostedScore>[3],
  alreadyBoosted: ReadonlyMap<string, number> = new Map(),
) {
  const boosted = [...players].map(([id, points]) => [id, boostedScore(points, id, team, boosters)] as const);
  const byPlayer = new Map([...alreadyBoosted, ...boosted]);
  const score = sumOf([...byPlayer.values()]);
  return { byPlayer, score, gameweekScore: sumOf([score, -team.deductedScore]) };
}

/** The groups are in the order of their first items. */
export function groupListBy<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}

/** One line for each type of event, whatever its occurrences were worth; the most points first. */
export const eventLinesOf = (events: readonly NamedEvent[]): EventLine[] =>
  [...groupListBy(events, ({ type }) => type)]
    .map(([type, group]) => ({
      type,
      name: group[0]?.name ?? '',
      count: group.reduce((sum, { count }) => sum + count, 0),
      total: pointsOf(group),
    }))
    .sort((a, b) => b.total - a.total);
