// Pitch positions, and invented drivers, riders and constructors who fill them, with their prices and profiles.
import { Random } from '../random';
import type { Period } from './periods';
import type { Team } from './teams';

export interface Position {
  id: number;
  name: string;
  abbreviation: string;
  is_flex: boolean;
  pitch_position: number;
  /**
   * How many players of this position a team has. It also sets the sum of their selection
   * percentages: 500 for drivers, 200 for constructors.
   */
  quantity: number;
}

export interface Player {
  id: number;
  external_id: string;
  team_id: number;
  position_id: number;
  country_iso: string | null;
  first_name: string;
  last_name: string | null;
  display_name: string;
  born_at: string | null;
  shirt_number: number | null;
  hidden: boolean;
  deleted_in_feed: boolean;
  /** 1 is the best. Results and prices depend on it. */
  strength: number;
  /** For every period of the season, future ones included. */
  prices: { game_period_id: number; price: number }[];
  /**
   * Holds only a relative weight until `distributeSelection` replaces it with the percentage.
   */
  selection_percentage: number;
  /** Negative for a likely fall. */
  price_change_probability: number;
  profile: Record<string, number | string>;
}

export const positions: readonly Position[] = [
  { id: 1, name: 'Driver', abbreviation: 'DR', is_flex: false, pitch_position: 1, quantity: 5 },
  { id: 2, name: 'Constructor', abbreviation: 'CR', is_flex: false, pitch_position: 2, quantity: 2 },
];
/**
 * Have to match the ids in `positions`.
 */
export const [DRIVER_POSITION, CONSTRUCTOR_POSITION] = [1, 2];

const names: Record<string, string> = {
  motorsport: `Elio Marchetta IT, Callum Thornwick GB, Ruben Okkerse NL, Mateo Solvarez ES, Jonas Lindqvarn SE, Kaito Hanemura JP,
    Luc Derambault FR, Noah Castlebrook US, Oskar Wiedental DE, Aino Lehtovaara FI, Diego Altamarez MX, Finn Haldorsen NO,
    Sofia Quintarelli IT, Andrei Munteanov RO, Emil Brandsager DK, Jules Fontanel FR, Liam Oakhollow AU, Ann Ek SE,
    Rafael Montesclaro BR, TBC TBC -`,
  zud: `Marco Trevalli IT, Iker Zubiondo ES, Haru Tsukimori JP, Jack Farrowdale AU, Pol Casadevant ES, Enzo Malaspino IT,
    Theo Grandvallon FR, Brett Harkaway US, Miguel Ferrazinho PT, Niko Rautalampi FI, Joao Pedrosinho BR, Dani Ortuvella ES,
    Sam Wetherlow GB, Lukas Steinhauf DE, Ren Okazawara JP, Luca Bellandro IT, Hugo Lavandier FR, Kees Vanderhaag NL,
    Tim Eastmarsh GB, Aleix Romagosta ES`,
};

/**
 * Each entry must be exactly three words with single spaces between them: first name, last name
 * and country. Trimming removes the line breaks and indentation of the lists above. A country of
 * `-` stands for none.
 */
const people = (competition: string) =>
  (names[competition] ?? '')
    .split(',')
    .map((text) => text.trim().split(' ') as [first: string, last: string, country: string]);

const roundToTenths = (price: number) => Math.round(price * 10) / 10;

export function seedPlayers(
  competition: string,
  teams: readonly Team[],
  periods: readonly Period[],
  season: number,
): Player[] {
  const random = new Random(season);
  // Two drivers in a row share a team: indexes 0 and 1 get the first, 2 and 3 the second. Months
  // stay below 10 and days between 10 and 28, so that the date has the right number of digits and
  // exists in every month. Shirt numbers are 1, 7, 11, 15 and so on, without duplicates.
  const drivers = people(competition).map(([first_name, last_name, country], index) => ({
    team_id: teams[Math.floor(index / 2)]?.id ?? 1,
    position_id: 1,
    country_iso: country === '-' ? null : country,
    first_name,
    last_name,
    display_name: first_name === 'TBC' ? 'TBC' : `${first_name.charAt(0)}. ${last_name}`,
    born_at: `${random.between(1986, 2005)}-0${random.between(1, 9)}-${random.between(10, 28)}`,
    shirt_number: index === 0 ? 1 : index * 4 + 3,
    strength: index + 1,
  }));
  // Strengths are 1, 3, 5 and so on, the same as that of the better driver in each team.
  const constructors = teams.map((team, index) => ({
    team_id: team.id,
    position_id: 2,
    country_iso: null,
    first_name: team.name,
    last_name: null,
    display_name: team.short_name,
    born_at: null,
    shirt_number: null,
    strength: index * 2 + 1,
  }));
  // Ids run on from drivers to constructors, so 20 drivers are followed by 21. The fields that
  // draw from `random` are evaluated from top to bottom, so moving one changes the values of the
  // others. First prices fall with strength: 27.8 for strength 1 and 5 for strength 20. A driver
  // without a country passes an empty birthplace, since undefined marks a constructor.
  const players = [...drivers, ...constructors].map((player, index) => ({
    ...player,
    id: index + 1,
    external_id: `${competition}-${index + 1}`,
    hidden: false,
    deleted_in_feed: false,
    prices: seedPrices(random, 29 - player.strength * 1.2, periods),
    selection_percentage: player.first_name === 'TBC' ? 0 : Math.sqrt(random.between(20, 900) / player.strength),
    price_change_probability: random.between(-60, 80),
    profile: seedProfile(random, player.strength, player.position_id === 1 ? (player.country_iso ?? '') : undefined),
  }));
  // Each position is shared out on its own. The filtered arrays hold the same objects as
  // `players`, so the percentages written there are in the result.
  for (const { id, quantity } of positions)
    distributeSelection(
      players.filter(({ position_id }) => position_id === id),
      quantity * 100,
    );
  return players;
}

/** Makes the percentages add up to `percent`, 100 for each place of a team, with at most 100 for a player. */
function distributeSelection(players: Pick<Player, 'selection_percentage'>[], percent: number) {
  // Sorts a copy, which leaves the caller's order alone but shares its players.
  const byWeight = [...players].sort((a, b) => b.selection_percentage - a.selection_percentage);
  let weight = byWeight.reduce((sum, player) => sum + player.selection_percentage, 0);
  let percentLeft = percent;
  // The largest weights go first, so that what the limit of 100 cuts off passes to the rest.
  // Weights of 6, 1 and 1 for 200 percent: the first would get 150 and is cut to 100, then the
  // others get 50 each. Dividing what is left each time also evens out the rounding.
  for (const player of byWeight) {
    const share = weight ? Math.min(100, roundToTenths((percentLeft * player.selection_percentage) / weight)) : 0;
    // Has to read the weight before the share overwrites it below.
    weight -= player.selection_percentage;
    percentLeft -= share;
    player.selection_percentage = share;
  }
}

function seedPrices(random: Random, first: number, periods: readonly Period[]) {
  let price = roundToTenths(first);
  return periods.map(({ id }) => {
    // The first weekend keeps the starting price. Each later one moves the price before it by at
    // most 0.4, and never below 4: a fall from 4.2 to 3.8 ends at 4.
    if (id > 1) price = Math.max(4, roundToTenths(price + random.between(-4, 4) / 10));
    return { game_period_id: id, price };
  });
}

function seedProfile(random: Random, strength: number, birthplace: string | undefined): Player['profile'] {
  // Falls by 4 with each step of strength: up to 41 wins for strength 1, and none from strength 12
  // on.
  const wins = Math.max(0, random.between(30, 45) - strength * 4);
  // The numbers have to agree with each other. Whoever has won has a best finish of 1, reached as
  // often as there are wins, and at least twice as many podiums. One win still rounds up to one
  // pole, in line with a best grid place of 1.
  const common = {
    best_finish: wins ? 1 : random.between(2, 9),
    best_finish_count: wins || random.between(1, 3),
    best_grid: wins ? 1 : random.between(2, 9),
    best_grid_count: random.between(1, 9),
    titles: Math.max(0, 4 - strength),
    championship_points: random.between(10, 2400) / 2,
    fastest_laps: random.between(0, wins),
    podiums: wins * 2 + random.between(0, 5),
    poles: Math.round(wins / 2),
  };
  // Compares with undefined because an empty birthplace still belongs to a driver. Constructors
  // get a first season instead, and no number of wins.
  return birthplace === undefined
    ? { ...common, first_season: random.between(1950, 2015) }
    : { ...common, place_of_birth: birthplace, grands_prix_entered: random.between(20, 250), wins };
}
