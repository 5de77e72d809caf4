// English texts of leaderboards and of their entrants' teams.
export const leaderboardTexts = {
  compareTeams: 'Compare teams',
  leaderboardsUpdated: 'Leaderboards are updated daily.',
  leaderboardsUpdating: 'Leaderboards are currently being updated.',
  noEntrants: 'No {items} yet',
  noPenalty: 'No penalty',
  noResultInPeriod: 'No result in this {period}',
  noResultsBeforeDay: 'Results will appear once {day} starts.',
  noResultsBeforeFirst: 'Results will appear once the first {period} starts.',
  othersBySearch: 'Search to find everyone else',
  ownLineups: 'My Lineups',
  ownTeams: 'My Teams',
  shownEntrants: '{items}: {count}',
  stopComparing: 'Stop comparing',
  viewOtherTeamsAfterDayLocks: 'You can view other users’ teams after {day} locks.',
  searchUnanswered: 'There may be more results. Check your connection.',
} as const;
