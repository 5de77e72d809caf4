// What the modal about a player says in English beyond the names of things: a part of the app's texts.
export const playerTexts = {
  fantasyPoints: 'Fantasy Points',
  inMyTeams: 'In my teams',
  picked: 'Picked',
  pricing: 'Pricing',
  profile: 'Profile',
} as const;
