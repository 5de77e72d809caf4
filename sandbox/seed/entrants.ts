// The entrants of games: the first two accounts, and generated users whose teams are the same each time.
import { Random } from '../random';
import type { SeasonWorld } from '../world';
import type { Game } from './games';
import { CONSTRUCTOR_POSITION, DRIVER_POSITION, type Player } from './players';
import { DRIVER_USER, type GameUser, isGenerated, RIVAL_USER } from './users';

/** An entry of a user with an account. */
export interface Entry {
  id: number;
  league_id: number;
  user_external_id: string;
  slot: number;
}

/**
 * Has an account or is generated. User and slot together stand for one team, so a user with
 * several entries in a game appears once per slot.
 */
export interface Entrant {
  user: GameUser;
  slot: number;
}

/** The first account is in a few games of every kind and has made two leagues; the second one is in some of them. */
export function seedEntries(games: readonly Game[]): Entry[] {
  // Games to come, in play and finished. A seeded game fits just one of them, so none is entered
  // twice.
  const states = [
    (game: Game) => !game.is_started,
    (game: Game) => game.is_started && !game.is_finished,
    (game: Game) => game.is_finished,
  ];
  const enteredGames = states.flatMap((isWanted) => {
    const openGames = games.filter(
      (game) => isWanted(game) && game.is_public && !game.league_mapping_type && hasRoom(game),
    );
    // Games for two are left out.
    const leagues = openGames.filter((game) => !game.is_contest && game.max_entries !== 2);
    // Up to two leagues and one contest per state, so nine games at most.
    return [...leagues.slice(0, 2), ...openGames.filter((game) => game.is_contest).slice(0, 1)];
  });
  // Changes the given games themselves. At most two match: the leagues that haven't started.
  for (const game of enteredGames.filter((one) => !one.is_contest && !one.is_started)) {
    game.user_external_id = DRIVER_USER;
    game.creator_name = 'Dana Driver';
  }
  // The second account joins at odd indexes: of nine games, it enters the four at 1, 3, 5 and 7,
  // which makes 13 entries in all.
  const entrants = enteredGames.flatMap((game, index) => [
    { game, user: DRIVER_USER, slot: 1 },
    ...(index % 2 ? [{ game, user: RIVAL_USER, slot: 1 }] : []),
  ]);
  // Each user has a single entry per game here, so each one also counts as a new user.
  return entrants.map(({ game, user, slot }, index) => {
    countEntry(game, 1, true);
    return { id: index + 1, league_id: game.id, user_external_id: user, slot };
  });
}

/**
 * Without a maximum there is always room. A game for 10 has room at 9 entries, but not at 10.
 */
export const hasRoom = ({ max_entries, league_entrants_count }: Game) =>
  max_entries === null || league_entrants_count < max_entries;

/** Updates a game's counts for an entry that is added (1) or removed (-1). */
function countEntry(game: Game, change: 1 | -1, isOnlyOneOfUser: boolean) {
  // `league_entrants_count` counts entries, `entrants_count` users. A user's second entry raises
  // only the former.
  game.league_entrants_count += change;
  if (isOnlyOneOfUser) game.entrants_count += change;
}

export function addEntry({ entries }: SeasonWorld, game: Game, { external_id }: GameUser, slot: number): Entry {
  // Has to be found out before the entry is added, or it would find itself.
  const isFirst = !entries.some((entry) => entry.league_id === game.id && entry.user_external_id === external_id);
  // One more than the last id, which relies on the entries being in the order of their ids. The
  // first entry gets 1.
  const entry = { id: (entries.at(-1)?.id ?? 0) + 1, league_id: game.id, user_external_id: external_id, slot };
  entries.push(entry);
  countEntry(game, 1, isFirst);
  return entry;
}

export function removeEntry(season: SeasonWorld, game: Game, removed: Entry) {
  // Compares objects, not ids: `removed` has to be the one from the list. The list is replaced, so
  // a reference to the earlier one still has the entry. This comes before the count, which asks
  // whether the user has others left.
  season.entries = season.entries.filter((entry) => entry !== removed);
  const isBySameUser = ({ league_id, user_external_id }: Entry) =>
    league_id === game.id && user_external_id === removed.user_external_id;
  countEntry(game, -1, !season.entries.some(isBySameUser));
}

/** All entrants of a game, or fewer if it counts more entries than there are teams. */
export function entrantsOf({ entries }: SeasonWorld, game: Game, users: readonly GameUser[]): Entrant[] {
  const savedEntries = entries.filter((entry) => entry.league_id === game.id);
  const generated = users.filter(isGenerated);
  // Generated users fill up what the saved entries leave, with at most three slots each. They
  // start at a place that depends on the game: with 10 users, game 3 starts at index 21 % 10 = 1,
  // and goes on to slot 2 after all 10 had slot 1.
  const generatedCount = Math.min(game.league_entrants_count - savedEntries.length, generated.length * 3);
  return [
    ...savedEntries.map(({ user_external_id, slot }) => ({
      user: users.find((user) => user.external_id === user_external_id) as GameUser,
      slot,
    })),
    ...Array.from({ length: Math.max(0, generatedCount) }, (_, index) => ({
      user: generated[(game.id * 7 + index) % generated.length] as GameUser,
      slot: 1 + Math.floor(index / generated.length),
    })),
  ];
}

/**
 * Takes each pick out of the copy, so no player comes twice. `count` must not exceed the number of
 * players.
 */
const sample = (random: Random, players: readonly Player[], count: number) => {
  const remaining = [...players];
  return Array.from({ length: count }, () => remaining.splice(random.between(0, remaining.length - 1), 1)[0] as Player);
};

/**
 * The first price in the list, not the current one, so that a team doesn't depend on the time.
 */
const priceOf = ({ prices }: Player) => prices[0]?.price ?? 0;

function pickRandomTeam({ players, season }: SeasonWorld, seed: number): Player[] {
  const random = new Random(seed);
  const announced = players.filter((player) => player.first_name !== 'TBC');
  const [drivers, constructors] = [DRIVER_POSITION, CONSTRUCTOR_POSITION].map((id) =>
    announced.filter((one) => one.position_id === id),
  );
  // Draws until a team is within the budget. The generator moves on with each try, so the next
  // team is another one; some team has to be affordable for this to end.
  for (;;) {
    const picked = sample(random, drivers ?? [], 5).sort((a, b) => priceOf(a) - priceOf(b));
    const team = [...picked, ...sample(random, constructors ?? [], 2)];
    if (team.reduce((sum, player) => sum + priceOf(player), 0) <= season.initial_budget) return team;
  }
}

/**
 * By season object, so a new season doesn't get the teams of another, and the cache goes away
 * together with its season.
 */
const teamCache = new WeakMap<SeasonWorld, Map<number, Player[]>>();

/** The team of a generated user, all season long. The first player, its cheapest driver, is the turbo driver. */
export function generatedTeam(season: SeasonWorld, { user, slot }: Entrant): Player[] {
  const teams = teamCache.get(season) ?? new Map<number, Player[]>();
  teamCache.set(season, teams);
  // Different for each team as long as slots are below 10: user 12 with slot 3 gives 123. The
  // cached list itself is returned, so callers must not change it.
  const seed = user.id * 10 + slot;
  const team = teams.get(seed) ?? pickRandomTeam(season, seed);
  teams.set(seed, team);
  return team;
}

/**
 * User 4 with slot 2 gets `Racing`, as 6 % 3 is 0, followed by the slot's number.
 */
export const teamNameOf = ({ user, slot }: Entrant) =>
  `${user.last_name} ${['Racing', 'Motorsport', 'Works Team'][(user.id + slot) % 3]}${slot > 1 ? ` ${slot}` : ''}`;
