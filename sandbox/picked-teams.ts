// The teams that users pick: one for each slot and game period, carried over from the period before, and the rules of a change.
import { boosterIdsOf, MEGA, TURBO, usedBoosterIds, WILDCARD } from './boosters';
import { eventsSoFar, periodById, pricesOf, scoreOf } from './scores';
import { type Entrant, generatedTeam, teamNameOf } from './seed/entrants';
import type { Period } from './seed/periods';
import { DRIVER_POSITION } from './seed/players';
import { type GameUser, isGenerated } from './seed/users';
import type { SeasonWorld, World } from './world';

/**
 * Only saved teams are stored in `season.pickedTeams`. Those carried over or generated are built
 * anew at each call, so a change to such an object is lost. A carried-over team shares its `picks`
 * array with the saved one, so never change that array in place.
 */
export interface PickedTeam {
  /**
   * `idOf` packs user, slot and period into it, and `teamById` takes them apart again, so the two
   * must change together. This holds for slots of one digit and period ids below 10,000.
   */
  id: number;
  user_external_id: string;
  slot: number;
  /** A lineup is picked for one day, and nothing is carried over. */
  type: 'team' | 'lineup';
  name: string;
  game_period_id: number;
  picks: PickedPlayer[];
  turbo: number;
  /**
   * The id of the boosted driver, or null if none is boosted in this period.
   */
  mega: number | null;
  hasWildcard: boolean;
  /**
   * What is left of the budget after the last save, rounded to tenths. It is carried over
   * unchanged.
   */
  cash: number;
  /**
   * Counts the transfers of this period over all its saves, and starts at 0 again when the team is
   * carried over.
   */
  substitutions: number;
  /** Set when the turbo player became too expensive, and another one took his place. */
  demotion?: { from_player_id: number; from_player_price: number; to_player_price: number };
}

interface PickedPlayer {
  player_id: number;
  position_id: number;
  slot: number;
  /**
   * The price when the user bought the player. Budgets don't use it: `budgetOf` and `cashAfter` go
   * by current prices.
   */
  purchase_price: number;
  purchase_game_period_id: number;
}

export interface Activity {
  user_external_id: string;
  slot: number;
  type: 'substitution' | 'turbo_driver' | 'mega_player_booster' | 'wildcard';
  date: string;
  game_period_id: number;
  /**
   * Entries of the type 'wildcard' have none.
   */
  activity_data?: Record<string, number | boolean | null>;
}

/** A team as a user wants to save it. */
export interface TeamDraft {
  user: Pick<GameUser, 'id' | 'external_id'>;
  slot: number;
  name: string;
  players: { player_id: number; position_id: number; slot: number }[];
  turbo: number;
  mega: number | null;
  wildcard: boolean;
}

/**
 * Sums of decimal prices drift: 0.1 + 0.2 gives 0.30000000000000004, which becomes 0.3 here.
 * Without this, a team that spends its budget exactly could end just below 0 and be refused.
 */
const roundToTenths = (value: number) => Math.round(value * 10) / 10;
/**
 * A period with a parent is a day within that parent.
 */
const typeFor = (period: Period) => (period.parent_game_period_id === undefined ? 'team' : 'lineup');
const playerById = ({ players }: SeasonWorld, id: number) => players.find((player) => player.id === id);
/**
 * An unknown player costs 0 instead of throwing, so callers must check elsewhere that the player
 * exists, as `validateTeam` does.
 */
const priceOf = (season: SeasonWorld, id: number, period: Period) => {
  const player = playerById(season, id);
  return player ? pricesOf(season, player, period).price : 0;
};

/** 110006 for user 1, slot 1 and game period 6. */
const idOf = (user: Pick<GameUser, 'id'>, slot: number, period: Period) =>
  user.id * 100_000 + slot * 10_000 + period.id;

/** The team of a slot in a game period. If none was saved, it is the last one, without its mega driver and wildcard. */
export function teamOf(season: SeasonWorld, user: string, slot: number, period: Period): PickedTeam | undefined {
  const slotTeams = season.pickedTeams.filter((team) => team.user_external_id === user && team.slot === slot);
  const savedTeam = slotTeams.find((team) => team.game_period_id === period.id);
  // The list must be in playing order. The first period reads index -1, and a period that isn't in
  // the list reads -2. Both give undefined, which ends the search with whatever was saved for the
  // period itself.
  const previousPeriod = season.periods[season.periods.indexOf(period) - 1];
  if (savedTeam || !previousPeriod) return savedTeam;
  // Goes back one period at a time until it meets a saved team, then applies the steps below for
  // each period on the way forward. A team saved in period 3 and asked for in period 6 is checked
  // against the prices of 4, 5 and 6 in turn, so its turbo can move more than once.
  const previousTeam = teamOf(season, user, slot, previousPeriod);
  if (!previousTeam) return undefined;
  // Swapping the period part of the id keeps user and slot: 110006 - 6 + 7 is 110007, the same id
  // that `idOf` gives when the team is saved in period 7.
  const { id, game_period_id } = previousTeam;
  // The order of the spreads matters: the result of `demote` has to overwrite the old turbo and
  // the old demotion, and the fields below reset what holds for one period only. Picks and cash
  // stay as they were.
  return {
    ...previousTeam,
    ...demote(season, previousTeam, period),
    id: id - game_period_id + period.id,
    game_period_id: period.id,
    mega: null,
    hasWildcard: false,
    substitutions: 0,
  };
}

/** Replaces a turbo player who has become too expensive by the most expensive driver of the team who hasn't. */
function demote(season: SeasonWorld, { turbo, picks }: PickedTeam, period: Period) {
  const price = priceOf(season, turbo, period);
  // The old turbo player needs no filter of his own: if he is at the threshold or above, the price
  // filter drops him, and if he is below, the result isn't used.
  const others = picks
    .filter(({ position_id }) => position_id === DRIVER_POSITION)
    .map(({ player_id }) => ({ player_id, price: priceOf(season, player_id, period) }))
    .filter((one) => one.price < TURBO.threshold)
    .sort((a, b) => b.price - a.price);
  const [next] = others;
  // The explicit undefined clears a demotion that came along from the period before. If no driver
  // is below the threshold, the expensive one keeps the turbo.
  if (price < TURBO.threshold || !next) return { demotion: undefined };
  const demotion = { from_player_id: turbo, from_player_price: price, to_player_price: next.price };
  return { turbo: next.player_id, demotion };
}

/**
 * Slots count from 1: a maximum of 3 gives 1, 2 and 3.
 */
export const slotsOf = ({ season }: SeasonWorld) =>
  Array.from({ length: season.max_user_teams }, (_, index) => index + 1);

/** A user's teams for a game period, by slot. */
export const teamsIn = (season: SeasonWorld, { external_id }: Pick<GameUser, 'external_id'>, period: Period) =>
  slotsOf(season).flatMap((slot) => teamOf(season, external_id, slot, period) ?? []);

/**
 * Needs nothing but player ids, so it takes both saved picks and the players of a draft. A player
 * listed twice counts twice.
 */
export const worthOf = (season: SeasonWorld, players: readonly { player_id: number }[], period: Period) =>
  roundToTenths(players.reduce((sum, { player_id }) => sum + priceOf(season, player_id, period), 0));

/** What a team could spend if it sold all of its players. */
export const budgetOf = (season: SeasonWorld, { picks, cash }: Pick<PickedTeam, 'picks' | 'cash'>, period: Period) =>
  roundToTenths(worthOf(season, picks, period) + cash);

/** The team of any entrant. Those of generated users are the same all season. */
export function teamOfEntrant(season: SeasonWorld, entrant: Entrant, period: Period): PickedTeam | undefined {
  const { user, slot } = entrant;
  // Real users have saved or carried-over teams, and may have none.
  if (!isGenerated(user)) return teamOf(season, user.external_id, slot, period);
  const players = generatedTeam(season, entrant);
  // Used to number the places within a position, which works only while players of one position
  // stand next to each other. For the positions 1, 1, 1, 2, 2 the player at index 4 gets 4 - 3 +
  // 1, so slot 2 of position 2.
  const positions = players.map(({ position_id }) => position_id);
  // The turbo goes to the first player, so the order from `generatedTeam` matters. The purchase
  // price is that of the season's first period, whichever period is asked for.
  return {
    id: idOf(user, slot, period),
    user_external_id: user.external_id,
    slot,
    type: 'team',
    name: teamNameOf(entrant),
    game_period_id: period.id,
    turbo: players[0]?.id ?? 0,
    mega: null,
    hasWildcard: false,
    cash: 0,
    substitutions: 0,
    picks: players.map(({ id, position_id }, index) => ({
      player_id: id,
      position_id,
      slot: index - positions.indexOf(position_id) + 1,
      purchase_price: priceOf(season, id, season.periods[0] ?? period),
      purchase_game_period_id: 1,
    })),
  };
}

/** The team of any user, by the id that it has in replies. */
export function teamById(season: SeasonWorld, { users }: World, id: number): PickedTeam | undefined {
  // For 110006 this gives user 1, the next line period 6, and the slot is 11 % 10, so 1. The team
  // is then derived rather than looked up by its id, so the ids of carried-over and generated
  // teams work too.
  const user = users.find((one) => one.id === Math.floor(id / 100_000));
  const period = periodById(season, id % 10_000);
  return user && period && teamOfEntrant(season, { user, slot: Math.floor(id / 10_000) % 10 }, period);
}

/** Why the rules forbid a team. Undefined if they allow it. */
export function validateTeam(season: SeasonWorld, draft: TeamDraft, period: Period): string | undefined {
  const { players, turbo, mega, slot } = draft;
  // Each place as a text such as "1:2", the second place of position 1, because a Set compares
  // texts by value but objects by identity.
  const places = season.positions.flatMap(({ id, quantity }) =>
    Array.from({ length: quantity }, (_, index) => `${id}:${index + 1}`),
  );
  const filledPlaces = new Set(players.map((pick) => `${pick.position_id}:${pick.slot}`));
  // The position in the draft comes from the user, so it is compared with the player's own. An
  // unknown player has none and fails.
  const fits = players.every((pick) => playerById(season, pick.player_id)?.position_id === pick.position_id);
  const playerCount = new Set(players.map(({ player_id }) => player_id)).size;
  // Put as a negated range so that NaN is refused too, as each comparison with it is false.
  if (!(slot >= 1 && slot <= season.season.max_user_teams)) return 'There is no such team slot';
  // All three counts are needed: distinct ids rule out a player picked twice, the length rules out
  // surplus entries, and the last check rules out two players in one place with another place
  // empty.
  if (
    !fits ||
    playerCount !== places.length ||
    players.length !== places.length ||
    places.some((one) => !filledPlaces.has(one))
  )
    return 'The team is not complete';
  const drivers = players
    .filter(({ position_id }) => position_id === DRIVER_POSITION)
    .map(({ player_id }) => player_id);
  if (!drivers.includes(turbo) || (mega !== null && !drivers.includes(mega)))
    return 'Only a driver of the team can be boosted';
  // May be a carried-over team, whose turbo has already been moved if he became too expensive.
  const savedTeam = teamOf(season, draft.user.external_id, slot, period);
  // Only a new choice is checked. A turbo player who was kept may cost more than the threshold, or
  // users with no cheaper driver couldn't save at all.
  if (savedTeam?.turbo !== turbo && priceOf(season, turbo, period) >= TURBO.threshold)
    return 'The turbo player is too expensive';
  if (cashAfter(season, draft, period, savedTeam) < 0) return 'The team is over budget';
  // Leaves out the team of this period, which the draft will replace. Otherwise saving again with
  // the same booster would be refused as a second use.
  const isOfOtherPeriod = (team: PickedTeam) =>
    team.game_period_id !== period.id && team.user_external_id === draft.user.external_id && team.slot === slot;
  const usedIds: (number | null)[] = usedBoosterIds(season, season.pickedTeams.filter(isOfOtherPeriod));
  const playedIds = boosterIdsOf(season, { game_period_id: period.id, mega, hasWildcard: draft.wildcard });
  if (usedIds.includes(playedIds.mega)) return 'The booster has been used';
  if (usedIds.includes(playedIds.wildcard)) return 'The wildcard has been used';
  const limit = draft.wildcard ? WILDCARD.substitutions_cap : season.season.substitutions_weekly_limit;
  // Transfers are counted against the last save, not the start of the period: swapping a player
  // out and back in two saves makes 2. A first team has none, whatever its players.
  const transferCount = savedTeam ? savedTeam.substitutions + swapsOf(draft, savedTeam).length : 0;
  return transferCount > limit ? 'There are too many transfers' : undefined;
}

/** Players are bought and sold at their current price. */
function cashAfter(season: SeasonWorld, draft: TeamDraft, period: Period, savedTeam: PickedTeam | undefined) {
  const { initial_budget, lineups_initial_budget } = season.season;
  const initialBudget = typeFor(period) === 'team' ? initial_budget : lineups_initial_budget;
  // A saved team is sold in full at current prices, so gains and losses count. With picks worth
  // 95.5 and cash of 4.5 the budget is 100, and a new team worth 98.2 leaves 1.8.
  const budget = savedTeam ? budgetOf(season, savedTeam, period) : initialBudget;
  return roundToTenths(budget - worthOf(season, draft.players, period));
}

/**
 * Pairs each player bought with one sold from the same position. Players are compared by id, so
 * moving one to another place is no transfer. Both teams must fill the same places, as
 * `validateTeam` checks before it calls this; then each player bought finds a partner.
 */
const swapsOf = ({ players }: TeamDraft, { picks }: PickedTeam) => {
  const isIn = (list: readonly { player_id: number }[], id: number) => list.some(({ player_id }) => player_id === id);
  const sold = picks.filter(({ player_id }) => !isIn(players, player_id));
  const bought = players.filter(({ player_id }) => !isIn(picks, player_id));
  return bought.map((pick) => {
    const index = sold.findIndex(({ position_id }) => position_id === pick.position_id);
    // Taking the partner out of `sold` keeps two players bought for one position from being paired
    // with the same one. `sold` is a fresh array, so the saved picks stay intact.
    return { into: pick.player_id, out: sold.splice(index, 1)[0]?.player_id ?? null };
  });
};

/** Saves a team that `validateTeam` allows, and logs what has changed. */
export function pickTeam(season: SeasonWorld, draft: TeamDraft, period: Period, date: string): PickedTeam {
  // Must be read before the new team is stored below, since the cash, the transfers and the log
  // all compare with it.
  const savedTeam = teamOf(season, draft.user.external_id, draft.slot, period);
  const swaps = savedTeam ? swapsOf(draft, savedTeam) : [];
  const team: PickedTeam = {
    id: idOf(draft.user, draft.slot, period),
    user_external_id: draft.user.external_id,
    slot: draft.slot,
    type: typeFor(period),
    name: draft.name,
    game_period_id: period.id,
    turbo: draft.turbo,
    mega: draft.mega,
    hasWildcard: draft.wildcard,
    cash: cashAfter(season, draft, period, savedTeam),
    substitutions: (savedTeam?.substitutions ?? 0) + swaps.length,
    picks: draft.players.map((pick) => {
      const kept = savedTeam?.picks.find(({ player_id }) => player_id === pick.player_id);
      const bought = {
        purchase_price: priceOf(season, pick.player_id, period),
        purchase_game_period_id: period.parent_game_period_id ?? period.id,
      };
      // Later spreads win: a kept player retains his old purchase price and period, but takes his
      // place from the draft.
      return { ...bought, ...kept, ...pick };
    }),
  };
  const logActivity = (type: Activity['type'], activity_data?: Activity['activity_data']) =>
    season.activities.push({
      user_external_id: draft.user.external_id,
      slot: draft.slot,
      type,
      date,
      game_period_id: period.id,
      activity_data,
    });
  // Logged once for a period, even if the team is saved again with the wildcard still on.
  if (team.hasWildcard && !savedTeam?.hasWildcard) logActivity('wildcard');
  for (const [index, swap] of swaps.entries()) {
    // The place of this transfer among all of the period. With 2 free changes, 1 made before and 2
    // swaps now, the numbers are 2 and 3, and only the last one has a cost.
    const number = (savedTeam?.substitutions ?? 0) + index + 1;
    logActivity('substitution', {
      player_in_id: swap.into,
      player_out_id: swap.out,
      cost: !team.hasWildcard && number > season.season.num_changes,
    });
  }
  // Compares with the team after any demotion, so a turbo moved by `demote` isn't logged as the
  // user's change. A first team logs no turbo either.
  if (savedTeam && savedTeam.turbo !== team.turbo)
    logActivity('turbo_driver', {
      new_turbo_driver_player_id: team.turbo,
      old_turbo_driver_player_id: savedTeam.turbo,
    });
  // Taking the mega booster back logs nothing.
  if (team.mega !== null && team.mega !== savedTeam?.mega)
    logActivity('mega_player_booster', { mega_boosted_player_id: team.mega });
  // A second save in the same period has the same id and replaces the first. Teams of other
  // periods stay, since later ones are derived from them.
  season.pickedTeams = [...season.pickedTeams.filter(({ id }) => id !== team.id), team];
  return team;
}

/** Points of each pick with its boosters, and what the team loses for its transfers once it is locked. */
export function pointsOf(season: SeasonWorld, world: World, team: PickedTeam, period: Period) {
  const events = eventsSoFar(season, world, period);
  // The factors multiply if one driver has both boosters, which `validateTeam` allows.
  const factor = (id: number) => (id === team.turbo ? TURBO.multiplier : 1) * (id === team.mega ? MEGA.multiplier : 1);
  const scores = new Map(
    team.picks.map(({ player_id }) => [player_id, scoreOf(events, player_id) * factor(player_id)] as const),
  );
  const { negative_points_subs_enabled, num_changes, substitution_points_cost } = season.season;
  // In the state 'default' transfers aren't charged yet, and in a cancelled period they never are.
  const isLocked = period.state !== 'default' && !period.cancelled;
  const isCharged = negative_points_subs_enabled && !team.hasWildcard && isLocked;
  // Below 0 if free changes are left, so the result is cut off at 0 further down: with 2 free, 5
  // transfers pay for 3, and 1 transfer gives -1 and costs nothing.
  const paidTransfers = isCharged ? team.substitutions - num_changes : 0;
  return {
    scores,
    sum: [...scores.values()].reduce((sum, score) => sum + score, 0),
    deduction: Math.max(0, paidTransfers) * substitution_points_cost,
  };
}

/** A team's points in a game period, or in a day of one. */
export function pickedScore(season: SeasonWorld, world: World, { user, slot }: Entrant, periodId: number): number {
  const period = periodById(season, periodId);
  const weekend = period && periodById(season, period.parent_game_period_id ?? period.id);
  // A day's own lineup goes first, and the team of its parent period stands in if there is none.
  // Either way, `pointsOf` gets the asked period, so only the events of that day count.
  const team =
    weekend && (teamOf(season, user.external_id, slot, period) ?? teamOf(season, user.external_id, slot, weekend));
  if (!team || !period) return 0;
  const { sum, deduction } = pointsOf(season, world, team, period);
  return sum - deduction;
}

export const isRunning = ({ state }: Period) => state === 'live' || state === 'review';

/** The sum of a slot's points over the season so far, with and without a period that is running. */
export function totalOf(season: SeasonWorld, world: World, user: string, slot: number) {
  // `score` already has the deductions taken off, so don't subtract `deduction` again. With 50 and
  // 40 points from finished periods and 12 from a running one, `score` is 102 and `scoreBefore`
  // 90.
  let [score, deduction, scoreBefore] = [0, 0, 0];
  for (const period of season.periods.filter(({ state }) => state !== 'default')) {
    const team = teamOf(season, user, slot, period);
    // Periods before the slot's first saved team count for nothing.
    if (!team) continue;
    const points = pointsOf(season, world, team, period);
    score += points.sum - points.deduction;
    deduction += points.deduction;
    if (!isRunning(period)) scoreBefore += points.sum - points.deduction;
  }
  return { score, deduction, scoreBefore };
}
