// Sorts by team, price change or streak, which the read of the list can't do. Equal players keep their order.
import type { PitchPosition } from '../../models/pitch-position';
import type { PlayerSort } from '../../shared/player-list';
import { priceChange } from '../../shared/players';
import { compareStreaks, type StreakProgressStep, type StreakType } from '../../shared/streaks';

interface Sortable {
  price: number;
  prices: readonly number[];
  streaks: readonly StreakProgressStep[];
  team: { name: string } | null;
  pitchPosition: Pick<PitchPosition, 'uuid'> | null;
}

/** A player without a streak of this type has one of 0. */
const streakOf = ({ streaks, pitchPosition }: Sortable, type: StreakType): StreakProgressStep =>
  streaks.find((streak) => streak.type.id === type.id) ?? {
    type,
    count: 0,
    pitchPositionUuid: pitchPosition?.uuid ?? '',
  };

export function sortPlayers<Row extends Sortable>(
  players: readonly Row[],
  { field, direction }: PlayerSort,
  streakTypes: readonly StreakType[] = [],
): readonly Row[] {
  const sign = direction === 'asc' ? 1 : -1;
  const by = (compare: (a: Row, b: Row) => number) => players.toSorted((a, b) => sign * compare(a, b));
  if (field === 'team') return by((a, b) => (a.team?.name ?? '').localeCompare(b.team?.name ?? ''));
  if (field === 'price_change') return by((a, b) => priceChange(a) - priceChange(b));
  const type = streakTypes.find(({ id }) => field === `streak_${id}`);
  return type ? by((a, b) => compareStreaks(streakOf(a, type), streakOf(b, type))) : players;
}
