// Puts two teams side by side, with a player of both teams in one row.
import type { Points } from '../../shared/scoring';

interface ComparedPick {
  playerId: string;
  score: Points;
  pitchPositionId: string;
  pitchPosition: { order: number } | null;
}

const orderOf = ({ pitchPosition }: ComparedPick) => pitchPosition?.order ?? Number.MAX_SAFE_INTEGER;

/** By position. Within a position, the most points first. */
const compare = (one: ComparedPick, other: ComparedPick) =>
  one.pitchPositionId === other.pitchPositionId ? (other.score ?? 0) - (one.score ?? 0) : orderOf(one) - orderOf(other);

/** As many rows as the larger team has players. */
export function alignPickedPlayers<TeamPick extends ComparedPick>(
  first: readonly TeamPick[],
  second: readonly TeamPick[],
): [TeamPick | undefined, TeamPick | undefined][] {
  const sortedFirst = first.toSorted(compare);
  const sortedSecond = second.toSorted(compare);
  const shared = sortedFirst.map(({ playerId }) => sortedSecond.find((pick) => pick.playerId === playerId));
  const rest = sortedSecond.filter((pick) => !shared.includes(pick));
  const count = Math.max(first.length, second.length);
  return Array.from({ length: count }, (_, index) => [sortedFirst[index], shared[index] ?? rest.shift()]);
}
