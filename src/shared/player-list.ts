// How a list of players can be filtered and sorted.

/** "fppm" is points per match, "streak_" is followed by the id of a kind of streak. */
export type PlayerSortField =
  | 'name'
  | 'team'
  | 'price'
  | 'picked_percentage'
  | 'points'
  | 'fppm'
  | 'fixtures'
  | 'price_change'
  | 'sentiment'
  | `streak_${string}`;

export interface PlayerSort {
  field: PlayerSortField;
  direction: 'asc' | 'desc';
}

export interface PlayerFilter {
  /** Players of every position when left out. */
  positionId?: string;
  teamIds?: readonly string[];
  /** In hundredths, both ends included. */
  prices?: readonly [lowest: number, highest: number];
  /** Part of a name. */
  search?: string;
}
