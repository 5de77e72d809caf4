// What the bench stores: 1,000 players as the back end sends them, in 20 teams.

export const scope = { competitionUuid: 'bench', seasonUuid: '2026' };

/**
 * The index starts at 0: `many(3, make)` calls `make` with 0, 1 and 2.
 */
export const many = <Item>(count: number, make: (index: number) => Item) =>
  Array.from({ length: count }, (_, index) => make(index));

/**
 * With `many(20, team)` the ids are "0" to "19", the same range as `team_id` of the players.
 */
export const team = (index: number) => ({
  ...scope,
  id: String(index),
  slug: `team-${index}`,
  name: `Team ${index} Racing`,
  shortName: `Team ${index}`,
  abbreviation: 'TMR',
  badgeImageUrl: `https://images.example.com/teams/${index}.png`,
});

/**
 * Eight names are used in turn, and the index after them keeps last names distinct: player 10 is
 * "Okkerse 10".
 */
const names = ['Marchetta', 'Thornwick', 'Okkerse', 'Solvárez', 'Lindqvarn', 'Hanemura', 'Derambault', 'Castlebrook'];

/**
 * Everything follows from the index: player 27 is in team 7, scores 13.5 and costs 12.7. Price
 * rises with the index, and `scoredIn` in the worker's part relies on that to find the top of a
 * list.
 */
const player = (index: number) => ({
  id: index,
  external_id: `driver-${index}`,
  team_id: index % 20,
  position_id: (index % 2) + 1,
  position: 'Driver',
  position_abbreviation: 'DR',
  country_iso: 'IT',
  first_name: 'Elio',
  last_name: `${names[index % names.length]} ${index}`,
  display_name: `E. ${names[index % names.length]}`,
  born_at: '1998-04-12',
  shirt_number: index,
  hidden: false,
  deleted_in_feed: false,
  profile_image: { url: `https://images.example.com/players/${index}/slot.png` },
  headshot: { player_list: `https://images.example.com/players/${index}/list.png` },
  streaks_info: [],
  num_fixtures_in_gameweek: 1,
  points_per_grouping_entity: index / 7,
  season_score: index / 2,
  price: 10 + index / 10,
  season_prices: many(24, (period) => ({ game_period_id: period + 1, price: 10 + ((index + period) % 90) / 10 })),
  current_price_change_info: { current_selection_percentage: index / 10, probability_price_up_percentage: 12 },
});

/**
 * Kept as text, so that each job that stores it also pays for parsing it.
 */
export const playersReply = JSON.stringify({ data: many(1000, player) });
