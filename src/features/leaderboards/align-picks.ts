// Puts two teams side by side, with a player of both teams in one row.
import type { Points } from '../../shared/scoring';

interface ComparedPick {
  playerId: string;
  score: Points;
  pitchPositionId: string;
  pitchPosition: { order: number } | null;
}

const orderOf = ({ pitchPosition }: ComparedPick) => pitchPosition?.order ?? Number.MAX_SAFE_INTEGER;

/** By position; within one, the most points first. */
const compare = (one: ComparedPick, other: ComparedPick) =>
  one.pitchPositionId === other.pitchPositionId ? (other.score ?? 0) - (one.score ?? 0) : orderOf(one) - orderOf(other);

/** As many rows as the larger team has players. */
export function alignPickedPlayers<Own extends ComparedPick>(
  first: readonly Own[],
  second: readonly Own[],
): [Own | undefined, Own | undefined][] {
  const sorted = first.toSorted(compare);
  const others = second.toSorted(compare);
  const shared = sorted.map(({ playerId }) => others.find((pick) => pick.playerId === playerId));
  const rest = others.filter((pick) => !shared.includes(pick));
  const count = Math.max(first.length, second.length);
  return Array.from({ length: count }, (_, index) => [sorted[index], shared[index] ?? rest.shift()]);
}
