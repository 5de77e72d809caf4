// English texts that explain the boosters at length.
export const boosterTexts = {
  megaAlreadyUsed:
    'You’ve already used your first {name} booster this season.The second one becomes available starting from the second half of the season.',
  megaMultiplies:
    'The {name} chip multiplies the points scored by the selected {player} by {factor}, including Streak points and Sprint points where relevant.',
  megaForAnybody:
    'Apart from your {turbo}, any {player} in your Team can be selected as your {name} as there are no price restrictions applicable for the {name} chip.',
  megaOfNegativePoints:
    'If your {name} finishes with negative points, his negative score will be tripled: -8 points will become -24 points.',
  boosterForOnePeriod:
    'Each {name} chip is valid for one {period} and is automatically removed from your Team the following {period}.',
  boosterTwicePerSeason:
    'You get two {name} chips per season - one in the first half of the season and one in the second half of the season. If you do not use your first {name} chip in the first half of the season, it is not carried forward to the second half.',
  boosterOnlyOnce: 'Once your {name} chips are played you cannot use them again for the rest of the season.',
  boostedScores: 'Whoever you choose scores {factor} points.',
  boostedBelowLimit: 'You can choose {players} below {limit}.',
  turboMultiplies:
    'The {name} chip is played each {period} and multiplies the points scored by the selected {player} by {factor}, including Streak points and Sprint points where relevant.',
  turboBelowLimit:
    'Your selected {name} can be a different {player} each {period} but must cost less than {limit} and must be selected prior to saving your Team. You can change your {name} each {period} without penalty as {name} changes do not count as a substitution.',
  turboAboveLimit:
    'If your {name}’s price increases to {limit} or above after you have selected him as your {name}, he will remain your {name} for the current {period} and will score {factor} points. However at the start of the next {period}, if your {name} is still priced at {limit} or above, the {name} will be automatically changed to the next highest priced {player} in your Team priced below {limit}. If you do not have any {players} in your team priced below {limit}, the {name} will be substituted out of your Team and the highest priced {player} below {limit} will be substituted into your Team, becoming your new {name}. This substitution will not count towards your Kestrum total in the {period}.',
  wildcardSubstitutions:
    'The {name} chip allows you to make up to {value} substitutions for free in the {period} you play it, enabling you to make a full Team reset as well as making additional substitutions to grow your budget.',
  wildcardInShort:
    'The {name} allows you to make up to {value} substitutions for free in the {period} you play it, enabling you to make a full team reset as well as making additional substitutions to grow your budget.',
} as const;
