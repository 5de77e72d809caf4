// What stands in the way of swapping one player for another in several teams at once.

/** In the order in which they are shown. */
export const swapConflictTypes = [
  'pitchPosition',
  'budget',
  'turboBooster',
  'megaBooster',
  'substitutionPenalty',
  'substitutionLimit',
  'hasPlayer',
] as const;

export interface SwapConflict {
  /** A warning is shown; an error keeps the teams out of the swap. */
  level: 'warning' | 'error';
  type: (typeof swapConflictTypes)[number];
  /** The slots of the teams that it concerns. */
  slots: readonly number[];
}

export const compareConflicts = (a: SwapConflict, b: SwapConflict) =>
  swapConflictTypes.indexOf(a.type) - swapConflictTypes.indexOf(b.type);
