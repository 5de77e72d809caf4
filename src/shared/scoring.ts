// What scoring events add up to: one sum and one kind of line for all screens that explain points.

/** What one kind of event has brought: points of a single occurrence, and how often it happened. */
interface Scored {
  points: number;
  count: number;
}

interface NamedEvent extends Scored {
  type: string;
  name: string;
}

export interface EventLine {
  type: string;
  name: string;
  /** How often it happened. */
  count: number;
  /** Of all occurrences. */
  total: number;
}

/** To a hundredth, as points are told: sums of fractions stray by a trifle, which would still have a colour and a sign. */
export const pointsOf = (events: readonly Scored[]): number =>
  Math.round(events.reduce((sum, { points, count }) => sum + points * count, 0) * 100) / 100;

/** In the order in which the keys come first. */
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
