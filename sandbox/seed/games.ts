// Leagues and contests with invented names.
import { markMalformed } from '../malformed-items';
import { coverNames, paints, pictureUrl } from '../pictures';
import type { Random } from '../random';
import type { Calendar, Period } from './periods';
import type { Team } from './teams';
import { countries } from './users';

/** A picture for avatars or covers of games. */
export interface GameImage {
  id: number;
  name: string;
  avatar_image?: { url: string };
  cover_image?: { url: string };
}

/**
 * Periods are ids of weekends, or of a single day in the contests for days.
 */
export interface Game {
  id: number;
  name: string;
  slug: string;
  is_contest: boolean;
  format: string;
  slate: string | null;
  is_started: boolean;
  is_finished: boolean;
  is_public: boolean;
  is_featured: boolean;
  has_prizes: boolean;
  is_one_on_one: boolean;
  start_game_period_id: number;
  end_game_period_id: number;
  /**
   * May have gaps between the first and the last one if the periods were chosen singly.
   */
  game_period_ids: number[];
  /** The creator has chosen single periods: the game is sent without a first and a last one. */
  has_chosen_periods: boolean;
  /** The creator. Null for games of the service itself. */
  user_external_id: string | null;
  creator_name: string | null;
  code: string;
  avatar_league_image_set: GameImage | null;
  background_league_image_set: GameImage | null;
  user_uploaded_avatar_image_url: string | null;
  user_uploaded_background_image_url: string | null;
  prizes_title: string | null;
  prizes_description: string | null;
  prizes_image_url: string | null;
  website_link: string | null;
  is_in_play: boolean;
  league_mapping_type: 'global' | 'team' | 'country' | null;
  league_mapping_type_param: string | null;
  country_whitelist?: string;
  /**
   * Null if there is no limit.
   */
  max_entries: number | null;
  multi_entry_limit: number;
  /**
   * Entries, while the next count is of users, who may have several entries.
   */
  league_entrants_count: number;
  entrants_count: number;
  trending_now_value: number;
  /**
   * Lower for games with more entries.
   */
  display_order: number;
  created_at: string;
}

const adjectives = [
  'Late',
  'Golden',
  'Velvet',
  'Midnight',
  'Thunder',
  'Paper',
  'Copper',
  'Silent',
  'Electric',
  'Royal',
  'Lucky',
  'Broken',
  'Neon',
  'Desert',
  'Arctic',
];
const nouns = [
  'Apex',
  'Chicane',
  'Pit Wall',
  'Slipstream',
  'Hairpin',
  'Grid',
  'Paddock',
  'Podium',
  'Rain Tyre',
  'Gearbox',
  'Flag',
  'Kerb',
  'Tow',
  'Undercut',
  'Warm-up',
];
const kinds = ['League', 'Club', 'Cup', 'Crew', 'Union', 'Challenge'];

/**
 * Avatars have ids from 1 and covers from 101, so that an id is enough to tell them apart.
 */
export const gameImages: readonly GameImage[] = [
  ...Object.keys(paints).map((paint, index) => ({
    id: index + 1,
    name: `${paint} helmet`,
    avatar_image: { url: pictureUrl('helmet', paint) },
  })),
  ...coverNames.map((name, index) => ({ id: 101 + index, name, cover_image: { url: pictureUrl('cover', name) } })),
];

/** Some games have one of these covers: an invalid one, and one whose file doesn't exist. */
const brokenCovers = [
  markMalformed({ id: 901, name: 'Torn', cover_image: 'none' }),
  markMalformed({ id: 902, name: 'Gone', cover_image: { url: pictureUrl('cover', 'Gone') } }),
] as unknown as readonly GameImage[];

const avatars = gameImages.filter((image) => image.avatar_image);
const covers = gameImages.filter((image) => image.cover_image);

const codeOf = (id: number) => `GRID${id}`;
/**
 * Any run of other characters becomes one hyphen, and the id keeps equal names apart: `Late Pit
 * Wall Cup` with id 7 is `late-pit-wall-cup-7`.
 */
const slugOf = (name: string, id: number) => `${name.toLowerCase().replace(/[^a-z0-9]+/g, '-')}-${id}`;

/**
 * Copied with a spread, which doesn't copy the list of periods: replace that list in a new game
 * instead of adding to it.
 */
const blankGame: Game = {
  id: 0,
  name: '',
  slug: '',
  code: '',
  is_contest: false,
  format: 'fantasy',
  slate: null,
  is_started: false,
  is_finished: false,
  is_in_play: false,
  is_public: true,
  is_featured: false,
  is_one_on_one: false,
  has_prizes: false,
  prizes_title: null,
  prizes_description: null,
  prizes_image_url: null,
  website_link: null,
  start_game_period_id: 0,
  end_game_period_id: 0,
  game_period_ids: [],
  has_chosen_periods: false,
  league_mapping_type: null,
  league_mapping_type_param: null,
  max_entries: null,
  multi_entry_limit: 1,
  league_entrants_count: 0,
  entrants_count: 0,
  trending_now_value: 0,
  display_order: 0,
  user_external_id: null,
  creator_name: null,
  avatar_league_image_set: null,
  background_league_image_set: null,
  user_uploaded_avatar_image_url: null,
  user_uploaded_background_image_url: null,
  created_at: '',
};

/** Has the next id after `games`. */
export function newGame(games: readonly Game[], values: Partial<Game>): Game {
  // The 0 covers an empty list, whose first game gets id 1.
  const id = Math.max(0, ...games.map((game) => game.id)) + 1;
  // Id, slug and code come last, so `values` can't override them.
  return { ...blankGame, ...values, id, slug: slugOf(values.name ?? '', id), code: codeOf(id) };
}

const GAME_COUNT = 300;
const MAX_ENTRIES = 1100;

/** How many periods after the next one an open game starts. Some start in each, so that there are always games to enter. */
const startDelay = (id: number, laterCount: number) => (id % 3 || !laterCount ? 0 : 1 + ((id / 3) % laterCount));

/**
 * All choices come from one generator in a fixed order. A draw that is added or left out changes
 * all games after it.
 */
export function seedGames(random: Random, { periods, shortPeriods }: Calendar, teams: readonly Team[]): Game[] {
  const firstOpenIndex = periods.findIndex((period) => period.state === 'default');
  // When no period is open any more, the last one takes the place of the next one.
  const nextIndex = firstOpenIndex < 0 ? periods.length - 1 : firstOpenIndex;
  const usedNames = new Set<string>();
  const games = Array.from({ length: GAME_COUNT }, (_, index) => {
    const id = index + 1;
    const isContest = random.chance(0.4);
    // About two thirds start with the next period or later, the rest anywhere up to it. With 5
    // later periods, game 6 starts 1 + 2 % 5 = 3 after the next one, while game 7 isn't delayed.
    // The delay can't lead past the last period.
    const start = random.chance(0.65)
      ? nextIndex + startDelay(id, periods.length - 1 - nextIndex)
      : random.between(0, nextIndex);
    const end = isContest ? start : random.between(start, periods.length - 1);
    // Needs at least three periods, so that two or more remain when every second one is dropped.
    const hasChosenPeriods = !isContest && end - start > 1 && random.chance(0.2);
    // Counts from the game's own start: of periods 4 to 8, it keeps 4, 6 and 8, and of 4 to 7 just
    // 4 and 6. The first one stays in any case, but the last one may not, so the ids below are
    // taken from this list.
    const coveredPeriods = periods.slice(start, end + 1).filter((_, index) => !hasChosenPeriods || index % 2 === 0);
    const limit = random.chance(0.5) ? random.pick([2, 10, 20, 50, 100, 500]) : null;
    // Doesn't exceed the limit, but may reach it, so that some games are full. Games without a
    // limit have at least 3 entries.
    const entryCount = limit ? random.between(0, limit) : random.between(3, MAX_ENTRIES);
    const [adjective, noun, kind] = [
      random.pick(adjectives),
      random.pick(nouns),
      isContest ? 'Contest' : random.pick(kinds),
    ];
    // Begins with the drawn noun and goes on through the others, to find a free name with the same
    // adjective and kind.
    const names = [...nouns.slice(nouns.indexOf(noun)), ...nouns].map((other) => `${adjective} ${other} ${kind}`);
    // Four of the seven choices are null, so most leagues are open to all. Contests have no
    // mapping.
    const mapping = isContest ? null : random.pick([null, null, null, null, 'country', 'team', 'global'] as const);
    const team = mapping === 'team' ? teams[id % teams.length] : undefined;
    // Tries one kind after the other for a team's league. Without a team, the result means nothing
    // and is ignored below. If all kinds are taken, the league gets an ordinary name, and if those
    // are used up as well, a name is repeated.
    const teamLeagueName = kinds.map((one) => `${team?.name} ${one}`).find((one) => !usedNames.has(one));
    const name = (team && teamLeagueName) ?? names.find((one) => !usedNames.has(one)) ?? `${adjective} ${noun} ${kind}`;
    usedNames.add(name);
    // Only games without a limit get there, since the highest limit is 500.
    const isBig = entryCount > 650;
    const hasPrizes = random.chance(isBig ? 0.4 : 0.1);
    // Drawn for each game, even where a broken cover replaces it: those go to ids with a remainder
    // of 0 or 1 when divided by 20, such as 20 and 21.
    const cover = random.pick(covers);
    // With the next period at index 6, a game from 4 to 6 has started but isn't finished, and one
    // from 4 to 5 is both. One that starts at 6 is still open.
    const game: Game = {
      ...blankGame,
      id,
      name,
      slug: slugOf(name, id),
      code: codeOf(id),
      is_contest: isContest,
      slate: isContest ? random.pick(['single', 'weekly', 'weekly']) : null,
      is_started: start < nextIndex,
      is_finished: end < nextIndex,
      is_public: random.chance(0.92),
      is_featured: random.chance(isBig ? 0.5 : 0.05),
      has_prizes: hasPrizes,
      prizes_title: hasPrizes ? 'A weekend in the paddock' : null,
      prizes_description: hasPrizes ? '1st: two tickets. 2nd: a signed helmet. 3rd: a cap.' : null,
      website_link: hasPrizes ? 'https://example.com/prizes' : null,
      is_one_on_one: limit === 2,
      start_game_period_id: coveredPeriods[0]?.id ?? 1,
      end_game_period_id: coveredPeriods.at(-1)?.id ?? 1,
      game_period_ids: coveredPeriods.map((period) => period.id),
      has_chosen_periods: hasChosenPeriods,
      league_mapping_type: mapping,
      league_mapping_type_param: mapping === 'country' ? random.pick(countries) : team ? String(team.id) : null,
      max_entries: limit,
      multi_entry_limit: random.pick([1, 1, 1, 2, 3]),
      league_entrants_count: entryCount,
      entrants_count: entryCount,
      trending_now_value: Math.max(0, random.between(-100, 100)),
      display_order: MAX_ENTRIES - entryCount,
      avatar_league_image_set: random.chance(0.8) ? random.pick(avatars) : null,
      background_league_image_set: brokenCovers[id % 20] ?? cover,
      created_at: new Date(Date.parse(periods[0]?.starts_at ?? '') - index * 3_600_000).toISOString(),
    };
    // Only users from its country can enter a country's league.
    return mapping === 'country' ? { ...game, country_whitelist: game.league_mapping_type_param ?? undefined } : game;
  });
  // The ids go on after the last game, from 301. The contests are drawn last, so the number of
  // days has no influence on the games before them.
  return [...games, ...shortPeriods.map((day, index) => dayContest(random, day, GAME_COUNT + index + 1))];
}

/** A contest for a day of a weekend. It can be entered while in play, and is then one of the most popular. */
function dayContest(random: Random, day: Period, id: number): Game {
  const name = `${random.pick(adjectives)} ${day.name} Contest`;
  // Gives a display order of 550 to 650, as it is 1100 minus the entries. There is no maximum, so
  // the contest doesn't fill up.
  const entryCount = random.between(450, 550);
  return {
    ...blankGame,
    id,
    name,
    slug: slugOf(name, id),
    code: codeOf(id),
    is_contest: true,
    slate: 'daily',
    start_game_period_id: day.id,
    end_game_period_id: day.id,
    game_period_ids: [day.id],
    multi_entry_limit: 2,
    league_entrants_count: entryCount,
    entrants_count: entryCount,
    display_order: MAX_ENTRIES - entryCount,
    avatar_league_image_set: random.pick(avatars),
    background_league_image_set: random.pick(covers),
    created_at: day.starts_at,
  };
}
