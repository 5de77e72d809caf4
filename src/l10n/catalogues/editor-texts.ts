// English texts for creating and editing a game.
export const editorTexts = {
  create: 'Create',
  creatingGame: 'Creating...',
  editingGame: 'Editing {name}',
  gameSaved: 'The game settings have been successfully changed.',
  gameNotAnswered: 'Check your connection and try again. Everything you have chosen is still here.',
  reviewAndCreate: 'Review & Create',
  savingGame: 'Saving...',
  seasonOverForEditing: 'Season has finished. You cannot edit a game.',
  seasonOverForNew: 'Season has finished. You cannot create a new game.',
  unexpectedErrorMessage: 'An unexpected error have happened. Try again later.',

  // The steps
  format: 'Format',
  gameEntries: 'Game Entries',
  gameFormat: 'Game Format',
  gamePeriod: 'Game Period',
  gameSettings: 'Game Settings',
  gameStructure: 'Game Structure',
  gameType: 'Game Type',
  notSelected: 'Not Selected',
  type: 'Type',

  // What can't be changed later
  lockedOnceEntered:
    'Once other entrants enter your game, {subject} cannot be changed unless those entrants leave the game or an administrator/moderator remove them from the Entrants section. Once the game starts, {subject} cannot be changed.',
  lockedOnceStarted: 'Once the game starts, {subject} cannot be changed.',
  structureLockedOnceStarted:
    'Once the game starts, some game structure settings cannot be changed and the maximum total number of entries can only be changed to a number greater than the number of entries currently in the game.',
  theGameFormat: 'the game format',
  theGamePeriod: 'the game period',
  theGameStructure: 'the game structure settings',
  theGameType: 'the game type',

  // What a step still lacks
  chooseEntry: 'In a one-on-one game, you play too. Choose what you enter with.',
  choosePeriods: 'A league needs at least 2 {periods}.',
  chooseSlate: 'Choose a slate.',
  leagueTooLate: 'A league needs at least 2 {periods}, and the season has fewer left.',
  nameYourGame: 'Give your game a name.',
  ownEntriesFirst: 'You are in this game with more than one entry. To allow fewer, take yours out first.',

  // Type and format
  entryWithLineups: 'Game entry with lineups.',
  entryWithTeams: 'Game entry with teams.',

  // Game periods
  addedPeriods: 'Added: ',
  custom: 'Custom',
  noSlates: 'There is no slate to play right now.',
  periodHasBegun: '{period} has begun, so your league starts with {next}.',
  periodsNotAvailable: 'Not available {periods} (finished or live)',
  range: 'Range',
  selectSlate: 'Select the slate to be played.',
  slate: 'Slate',

  // Structure, settings and entries
  chosenOf: '{count} of {most}',
  maximumPerEntrant: 'Maximum {entries} Per Entrant',
  maximumPerEntrantAbout: 'Select the total number of {entries} that each entrant can enter into this game.',
  maximumTotal: 'Maximum Total {entries}',
  maximumTotalAbout: 'Select the maximum total number of {entries} that can be in this game.',
  mode: 'Mode',
  noLimit: 'No Limit',
  oneOnOneMode: 'One-on-One',
  selectEntries: 'Select the {entries} you want to enter into your game.',
} as const;
