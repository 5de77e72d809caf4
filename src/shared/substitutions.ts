// Which substitutions count, and how many of them are free.

interface Season {
  isLocked: boolean;
  isFirstGameweek: boolean;
}

interface Costs {
  substitutionCostEnabled: boolean;
  maxFreeSubstitutions: number;
}

/** Teams change freely until the first deadline of the season, and lineups always do. */
export const areSubstitutionsCounted = (type: string, season: Season) =>
  type === 'team' && (season.isLocked || !season.isFirstGameweek);

/** How many substitutions of a week are free. `wildcardValue` is the number that a played wildcard allows. */
export const freeSubstitutions = (season: Costs, wildcardValue: number | undefined) =>
  wildcardValue ?? (season.substitutionCostEnabled ? season.maxFreeSubstitutions : Number.POSITIVE_INFINITY);
