// The orders that need more than a player's own row: by team, by price change and by streak. Equal players keep their places.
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

/** Who has no streak of a kind stands at its beginning. */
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
