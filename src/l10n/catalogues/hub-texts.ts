// English texts of a team's page.
export const hubTexts = {
  activated: 'Activated',
  afterSubstitutions: 'After Substitutions',
  assigned: 'Assigned',
  beforeSubstitutions: 'Before Substitutions',
  boosterPlayed: '{booster} played?',
  boosterPlaysLeft: '{booster} plays left',
  noActivities: 'No activities in this {period}',
  noGamesForDay: 'No games for {day}',
  noGamesInPeriod: 'No games in this {period}',
  nothingScoredForDay: 'No points for {day} yet',
  nothingScoredYet: 'No points in this {period} yet',
  remainingBudget: 'Remaining budget',
  removed: 'Removed',
  substitution: 'Substitution',
  teamValue: 'Team value',
} as const;
