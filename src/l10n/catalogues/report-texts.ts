// What the standings of a championship and the reports of a game period say in English: a part of the app's texts.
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
