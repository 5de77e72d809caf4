// What picking a team says in English beyond the names of things: a part of the app's texts.
export const pickerTexts = {
  averagePerPlace: 'Average left',
  budgetLeft: 'Budget left',
  emptyPlace: 'empty',
  internalError: 'Internal Error',
  lineup: 'Lineup',
  noTeamHere: 'There is no {item} here for this {period}.',
  nothingIsLost: 'There was no answer. Your picks are all still here: check your connection and try again.',
  overBudget: 'Over budget',
  pickMore: { one: 'Pick 1 more', other: 'Pick {count} more' },
  playersNotLoaded: 'Your team could not be loaded. Check your connection.',
  refusedForNow: 'The game could not save it right now. Your picks are all still here.',
  removePrefix: 'Remove ',
  renameIt: 'Change name',
  tooManySubstitutions: 'Too many substitutions',
} as const;
