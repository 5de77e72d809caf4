// English texts of the lists of the user's teams and players.
export const rosterTexts = {
  aboutItems: 'About {items}',
  boostersGuide: 'Boosters & Budget Guide',
  boostersGuideHint: 'Understand booster chips and how to increase your team’s budget.',
  copyOf: 'Copy of {name}',
  duplicate: 'Duplicate',
  dynamicPricingMeaning:
    'Dynamic Pricing means the prices of drivers and constructors change continuously based on performance and on additions and removals from Teams. Use your Kestrum to make trades each week and increase your budget above $100m to stay ahead of the competition!',
  dynamicPricingNowLive: 'Dynamic Pricing\nNow Live!',
  editLineup: 'Edit Lineup',
  editTeam: 'Edit Team',
  itemDuplicated: 'Your {item} {name} was successfully duplicated.',
  itemOptions: '{item} Options',
  knowMoreDynamicPricing: 'Know more about Dynamic Pricing',
  lineupPurpose: 'Pick a lineup for one day and enter it in contests.',
  noGamePeriod: 'No available game period. Try again later.',
  pageNeedsConnection: 'This page needs an internet connection.',
  portfolioEmpty: 'Nobody here yet',
  quickAccess: 'Quick Access',
  rosterLegendHint: 'Explanation of the {item}’s icons, labels, and more.',
  seasonPoints: 'Season Points',
  secondPeriodOpensLater:
    'Team Management for the second {period} opens when Dynamic Pricing launches. Prices are updated for performance in the first race and then Dynamic Pricing and Team Management goes live!',
  stats: 'Stats',
  teamPurpose: 'Enter your team in leagues, all season long.',
  wildcardStatus: 'Wildcard Status',
} as const;
