// English texts of the modal about a player, of lists of players, and of the points of a team's players.
export const playerTexts = {
  boosterInTeam: '{booster} for {team}',
  event: 'Event',
  fantasyPoints: 'Fantasy Points',
  followPlayer: 'Follow {name}',
  fppmAbbreviation: 'fppm',
  frequency: 'Frequency',
  inMyLineups: 'In My Lineups',
  inMyTeams: 'In my teams',
  picked: 'Picked',
  plovaneChange: 'Plovane change',
  pricing: 'Pricing',
  profile: 'Profile',
  substitutions: 'Substitutions',
  timeframe: 'Timeframe',
} as const;
