// English texts of the lists of games, and for entering a game.
export const gameTexts = {
  // Formats that can't be played yet
  comingLater: 'Coming Soon',

  // Lists and their filters
  changeSlates: 'Change the slates selection',
  inPlayOnly: 'In-Play only',
  slates: 'Slates',

  // Entering by a code
  gameCode: 'Game code',

  // Leagues of a team's supporters, and of a country
  countryLeagueChanged: 'Your country league has been changed successfully.',
  teamLeagueChanged: 'Your team league has been changed successfully.',

  // Competitions
  competitions: 'Competitions',
  favourite: 'Favourite',
  favouriteCompetition: 'Favourite: {name}',
  noFavouriteCompetitions: 'You have no favourite competitions',

  // The legend
  leaguesExplanation: 'Leagues last from 2 {periods} up to the full season.',
  contestsExplanation: 'Contests last from a single {fixture} up to a single {period}.',
  inPlayExplanation: 'Live game entry with lineups.',
  gameCategories: 'Game Categories',
  prizeExplanation: 'The game has prizes. Open the game to see the prizes.',
  entries: 'Entries',
  entryFee: 'Entry fee',
  entryFeeExplanation: 'The entry fee that you will be paying for entering into a game.',
  myEntered: 'My entered {entries}',
  myEnteredExplanation: 'The number of {entries} you have entered into a game.',
  totalEntered: 'Total entered {entries}',
  totalEnteredExplanation: 'The total number of {entries} that have been entered into a game.',
  myGamesLegend: 'My Games / My Entered Games',
  rankExplanation: 'Your position / top position in the leaderboard.',
  copies: 'Copies',
  copiesExplanation: 'Number of copies of a contest.',
  payoutStructure: 'Pot/Payout Structure',

  // Entering and leaving games
  addRemove: 'Add / Remove',
  saveEntries: 'Save Changes',
  enterNow: 'Enter Now',
  selectToEnter: 'Select the {entries} you want to enter into this game:',
  selectToChange: 'Select the {entries} you want to add or remove from this game:',
  cantEnterGame: "You can't enter into this game",
  tooManyEntries:
    'You have reached the maximum number of game entries per season of {max}. If you wish to join this game please exit from a different game.',
  remove: 'Remove',
  notMadeYet: 'Not created yet',
  onlyEarlierLineups: 'The day has started. You can only enter lineups created before that.',
  removedFromGame: 'You removed {team} from the game {game}',
  entriesNotSaved: 'Your entries have not been saved',
  entriesPartlySaved: 'Only some changes have been saved',
  selectionStays: 'Check your connection and try again. Your selection is still here.',
  nowInGame: 'In the game: {teams}.',
  nowOutOfGame: 'Out of the game: {teams}.',
} as const;
