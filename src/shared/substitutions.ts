// Which changes of a team count, and how many of them take no points.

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

/** How many of a week are free; `wildcardValue` is what a wildcard that is played makes free. */
export const freeSubstitutions = (season: Costs, wildcardValue: number | undefined) =>
  wildcardValue ?? (season.substitutionCostEnabled ? season.maxFreeSubstitutions : Number.POSITIVE_INFINITY);
