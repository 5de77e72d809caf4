// English texts of the quick swap.
export const quickSwapTexts = {
  available: 'Available',
  conflict: 'Conflict',
  notes: 'Notes',
  onlyWithinSwapBudget: 'Only showing those players that meet the swap budget criteria.',
  swap: 'Swap',
  swapCostsNothing: 'A quick swap can’t use your remaining budget. To spend it on {into}, edit your team.',
  swapNobodyDearEnough: 'None of your players is expensive enough',
  swapPrefix: 'Swap ',
  swapWith: 'With',
  yourPlayers: 'Your Players',

  // What the swap will do. {teams} is "team TE1", or "teams TE1 and TE3"
  boosterHandedOn: {
    one: '{out} is currently your {booster} on your {teams}, so {into} will be the {booster} for that {item}.',
    other: '{out} is currently your {booster} on your {teams}, so {into} will be the {booster} for those {item}.',
  },
  boosterNotHandedOn: '{out} is currently your {booster} on your {teams}, and {into} is too expensive to take over.',
  playerAlreadyOnYour: 'The player is already on your {item}',
  substitutionLimit: 'Substitution limit',
  substitutionLimitReached: {
    one: 'The substitution will not be carried out on your {teams} because you have reached the limit of substitutions in that {item}.',
    other:
      'The substitution will not be carried out on your {teams} because you have reached the limit of substitutions in those {item}.',
  },
  substitutionNotCarriedOut:
    'The substitution will not be carried out on your {teams} because {into} is already on your {teams}.',
  substitutionPenalties: 'Substitution penalties',
  substitutionPenalty: 'Your {teams} will incur a penalty of -{points}pts.',
  swapOtherPosition: '{out} and {into} don’t play in the same position.',
  swapPlayerGone: '{out} is no longer in any of your {item}.',
  swapPlayerOut: 'You are going to swap {out} out of your {teams}.',
  swapPlayers: 'You are going to swap {out} out of your {teams} and replace with {into}.',
  swapTooExpensive: 'There is not enough budget for {into} on your {teams}.',
  swapUnable: 'The swap can’t be done because there are conflicts. See below for more details.',

  // The result. A line for each team begins with its name: "Second Wind: swapped"
  swapDone: 'Swapping done successfully.',
  swapNotDone: 'The swap was not made',
  swapPartlyDone: 'Not every {item} was changed',
  swapPerhapsNotDone: 'The swap may not have been made',
  swapTeamChanged: 'swapped',
  swapTeamChangedElsewhere: 'not swapped. It has been changed elsewhere.',
  swapTeamLacksTurbo: 'not swapped. Choose its {turbo} first.',
  swapTeamNotAnswered: 'not swapped. Check your connection.',
  swapTeamPerhapsChanged: 'perhaps not swapped. Check your connection.',
  swapTeamRefused: 'not swapped. Try again in a moment.',
  swapTeamRefusedBecause: 'not swapped. {reason}',
} as const;
