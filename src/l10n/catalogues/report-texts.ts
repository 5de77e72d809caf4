// English texts of the standings of a championship, and of the reports of a game period.
export const reportTexts = {
  championship: 'Championship',
  easternConference: 'Eastern Conference',
  losses: 'Losses',
  missingStandings: 'Missing standings implementation for {competition}',
  nobodyStarred: 'No starred players here',
  official: 'Official',
  onlyStarred: 'Only starred players',
  valueChange: 'Change',
  westernConference: 'Western Conference',
  wins: 'Wins',
  winShare: 'PCT',
  withBooster: 'With {booster}',
  withoutBooster: 'Without {booster}',
} as const;
