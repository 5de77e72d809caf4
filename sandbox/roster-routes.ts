// The game back end's teams that users pick, with their boosters and activities.

import { bodyFields } from './account-answers';
import { currentPeriod } from './advance';
import { forUser, globalIdOf, inSeason, notFound, refuse, refuseTeam, userOf, withMalformedItems } from './answers';
import { boosterIdsOf, datesOfHalves, MEGA, TURBO, usedBoosterIds, WILDCARD } from './boosters';
import type { Routes, SandboxRequest } from './http';
import {
  budgetOf,
  isRunning,
  type PickedTeam,
  pickTeam,
  pointsOf,
  slotsOf,
  type TeamDraft,
  teamOf,
  teamOfEntrant,
  teamsIn,
  totalOf,
  validateTeam,
  worthOf,
} from './picked-teams';
import { protect } from './protect';
import { eventsSoFar, periodById, streaksOf } from './scores';
import type { Period } from './seed/periods';
import { CONSTRUCTOR_POSITION } from './seed/players';
import { type GameUser, RIVAL_USER } from './seed/users';
import type { SeasonWorld, World } from './world';

/**
 * Builds the answer for one team. Points, value and budget are worked out anew for each request,
 * so they follow the sandbox's clock. With a sum of 120 and a deduction of 10, `score` is 110 and
 * `score_excluding_deductions` stays 120.
 */
function teamReply(season: SeasonWorld, world: World, user: GameUser, team: PickedTeam) {
  // The cast holds as long as each team's period exists in the season.
  const period = periodById(season, team.game_period_id) as Period;
  const { scores, sum, deduction } = pointsOf(season, world, team, period);
  const total = totalOf(season, world, user.external_id, team.slot);
  const playedBoosters = boosterIdsOf(season, team);
  // A wildcard replaces the weekly limit and isn't added to it. With a limit of 3 and one
  // substitution made, 2 remain.
  const limit = team.hasWildcard ? WILDCARD.substitutions_cap : season.season.substitutions_weekly_limit;
  // Gathered once here, because the streaks of each pick below need the same events.
  const events = eventsSoFar(season, world);
  return {
    global_id: String(team.id),
    user_global_id: globalIdOf(user),
    game_period_id: team.game_period_id,
    slot: team.slot,
    name: team.name,
    boosted_player_id: team.turbo,
    mega_boosted_player_id: team.mega,
    mega_player_booster_selected_id: playedBoosters.mega,
    wildcard_selected_id: playedBoosters.wildcard,
    booster_demotion_info: team.demotion ?? null,
    total_substitutions_count: team.substitutions,
    num_weekly_subs_remaining: limit - team.substitutions,
    total_num_weekly_subs: limit,
    team_value: worthOf(season, team.picks, period),
    cash_balance: team.cash,
    total_budget: budgetOf(season, team, period),
    substitution_points_deduction: deduction,
    score: sum - deduction,
    score_excluding_deductions: sum,
    overall_score: total.score,
    initial_overall_score: total.scoreBefore,
    unlocked: !isRunning(period),
    picked_players: team.picks.map((pick) => {
      // If the player is unknown, `team_id` and `streaks_info` are undefined and so drop out of
      // the JSON; a player without points scores 0. The pick's `global_id` joins team, position
      // and slot, like "110006-1-2".
      const player = season.players.find(({ id }) => id === pick.player_id);
      return {
        ...pick,
        global_id: `${team.id}-${pick.position_id}-${pick.slot}`,
        team_id: player?.team_id,
        position_abbreviation: season.positions.find(({ id }) => id === pick.position_id)?.abbreviation,
        score: scores.get(pick.player_id) ?? 0,
        streaks_info: player && protect(streaksOf(season, player, events)),
      };
    }),
  };
}

/** By default, the current one. */
const requestedPeriod = ({ query }: SandboxRequest, season: SeasonWorld) =>
  query.has('game_period_id') ? periodById(season, query.get('game_period_id')) : currentPeriod(season);

const teamsOfType = (type: PickedTeam['type']) =>
  forUser((request, season, user, world) => {
    const period = requestedPeriod(request, season);
    // Only an id that matches no period ends here, since a request without one gets the current
    // period. A user without teams gets an empty list instead.
    if (!period) return notFound;
    const teams = teamsIn(season, user, period).filter((team) => team.type === type);
    return { body: { picked_teams: teams.map((team) => teamReply(season, world, user, team)) } };
  });

/** All users can see a team once its period has begun, and its owner before that. */
const slotTeam = inSeason((request, season, world) => {
  const { query } = request;
  // The user comes from the query and needn't be the one who asks, hence `inSeason` here and not
  // `forUser`.
  const user = world.users.find((one) => globalIdOf(one) === query.get('user_global_id'));
  const period = requestedPeriod(request, season);
  if (!user || !period) return notFound;
  // Compares the objects themselves, so `userOf` has to return the very entry of `world.users`.
  // `user` is known to exist by now, so a request without a user can't match by both being
  // undefined.
  const isShown = period.state !== 'default' || user === userOf(request, world);
  // A hidden team gives `false`, and thus the same answer as a missing one: nobody learns that it
  // exists.
  const team = isShown && teamOfEntrant(season, { user, slot: Number(query.get('slot')) }, period);
  return team ? { body: { picked_team: teamReply(season, world, user, team) } } : notFound;
});

/**
 * Turns the loosely typed body into a draft without judging it. A missing number becomes NaN,
 * which equals no id. A cancel flag beats the booster's id, so a mega player sent along with
 * `cancel_mega_player_booster` becomes `null`.
 */
function readDraft(body: Record<string, unknown>, user: GameUser): TeamDraft {
  const players = Array.isArray(body.picked_players) ? (body.picked_players as Record<string, unknown>[]) : [];
  return {
    user,
    slot: Number(body.slot),
    name: String(body.name ?? '').trim(),
    players: players.map((pick) => ({
      player_id: Number(pick.player_id),
      position_id: Number(pick.position_id),
      slot: Number(pick.slot),
    })),
    turbo: Number(body.boosted_player_id),
    mega: body.mega_boosted_player_id && !body.cancel_mega_player_booster ? Number(body.mega_boosted_player_id) : null,
    wildcard: Boolean(body.wildcard_selected_id) && !body.cancel_wildcard,
  };
}

/**
 * The handler as `forUser` takes it, not yet wrapped, so that `changeTeam` can hand its own
 * arguments on to the others.
 */
type Route = Parameters<typeof forUser>[0];

/**
 * Checks the owner, the period, the name, the team and the boosters, in this order. `pickTeam`
 * comes after the last check, so a refused save never reaches it.
 */
const saveTeam: Route = (request, season, user, world) => {
  const body = bodyFields(request, 'picked_team');
  if (body.user_id !== globalIdOf(user)) return refuse(403, 'Forbidden');
  const period = periodById(season, String(body.game_period_id));
  // An unknown period is refused here too, as its state is undefined.
  if (period?.state !== 'default') return refuseTeam('The game period is closed');
  const draft = readDraft(body, user);
  const error = draft.name ? validateTeam(season, draft, period) : 'The team needs a name';
  if (error) return refuseTeam(error);
  // Works out which booster ids belong to this period, to compare them with those that the app
  // sent.
  const { mega, wildcard } = boosterIdsOf(season, {
    game_period_id: period.id,
    mega: draft.mega,
    hasWildcard: draft.wildcard,
  });
  // `null` means that the booster isn't played, so whatever was sent is fine. Otherwise the
  // numbers must agree: for id 12, "12" passes, while 11 or a missing id is refused.
  const isMismatch = (sent: unknown, id: number | null) => id !== null && id !== Number(sent);
  if (isMismatch(body.mega_player_booster_selected_id, mega) || isMismatch(body.wildcard_selected_id, wildcard))
    return refuseTeam('The booster is for the other half of the season');
  // Takes the time from the sandbox's clock, so that it fits the periods.
  const team = pickTeam(season, draft, period, new Date(world.now).toISOString());
  const reply = teamReply(season, world, user, team);
  // Some answers to a save lack the team's players.
  return { body: { picked_team: user.external_id === RIVAL_USER ? { ...reply, picked_players: null } : reply } };
};

/** The user's team that a path names, like "motorsport:2026:110006". */
function ownTeam({ params }: SandboxRequest, season: SeasonWorld, user: GameUser) {
  // The last part after a colon counts, so a bare "110006" works as well. A path without an id
  // gives NaN, which matches no team.
  const number = Number(params.id?.split(':').at(-1));
  // Looks through long and short periods alike, but only at this user's teams, so the id of
  // someone else's team finds nothing.
  const teams = [...season.periods, ...season.shortPeriods].flatMap((period) => teamsIn(season, user, period));
  return teams.find(({ id }) => id === number);
}

/**
 * `key` names the object in the body that holds the fields; the route for renaming passes none.
 */
const renameTeam =
  (key?: string): Route =>
  (request, season, user) => {
    const renamed = ownTeam(request, season, user);
    if (!renamed) return notFound;
    const name = String(bodyFields(request, key).name ?? '').trim();
    if (!name || name.length > 255) return refuseTeam('The team needs a name');
    // The name belongs to the slot, not to one period, so the user's teams in that slot change
    // together.
    for (const team of season.pickedTeams)
      if (team.user_external_id === user.external_id && team.slot === renamed.slot) team.name = name;
    return { body: { picked_team: { id: renamed.id, name } } };
  };

/**
 * The app uses one route for two things: a body without `picked_players` only renames the team,
 * and any other saves it in full.
 */
const changeTeam: Route = (request, season, user, world) => {
  if (!bodyFields(request, 'picked_team').picked_players)
    return renameTeam('picked_team')(request, season, user, world);
  return ownTeam(request, season, user) ? saveTeam(request, season, user, world) : notFound;
};

const summaries = forUser((_, season, user, world) => {
  const begunPeriods = season.periods.filter(({ state }) => state !== 'default');
  const summary = (slot: number, period: Period) => {
    // An empty list vanishes in the `flatMap` below, so periods without a team are left out of the
    // slot.
    const team = teamOf(season, user.external_id, slot, period);
    if (!team) return [];
    const { sum, deduction } = pointsOf(season, world, team, period);
    return {
      game_period_id: period.id,
      score: sum - deduction,
      substitution_points_deduction: deduction,
      mega_player_booster_used: team.mega !== null,
      wildcard_booster_used: team.hasWildcard,
    };
  };
  // Makes an object with one key per slot, such as `slot_1` and `slot_2`.
  const bySlot = <Value>(valueOfSlot: (slot: number) => Value) =>
    Object.fromEntries(slotsOf(season).map((slot) => [`slot_${slot}`, valueOfSlot(slot)]));
  const slot_total_scores = bySlot((slot) => {
    // The totals give `scoreBefore` with the deduction beside it, whereas each period's score
    // above already has its deduction taken off.
    const { scoreBefore, deduction } = totalOf(season, world, user.external_id, slot);
    return { score: scoreBefore, substitution_points_deduction: deduction };
  });
  const slots = bySlot((slot) => begunPeriods.flatMap((period) => summary(slot, period)));
  return { body: { picked_team_summary: { slots, overall: { slot_total_scores } } } };
});

const boosters = forUser((_, season, { external_id }) => {
  const userTeams = season.pickedTeams.filter((team) => team.user_external_id === external_id);
  // Worked out once per slot, since each booster in the list below looks itself up here.
  const usedBySlot = slotsOf(season).map((slot) => {
    const teams = userTeams.filter((team) => team.slot === slot);
    return [`slot_${slot}`, usedBoosterIds(season, teams)] as const;
  });
  // Each of these boosters is listed once per half of the season, with that half's id and dates:
  // two boosters and two halves make four entries.
  const halfSeasonBoosters = [MEGA, WILDCARD].flatMap(({ ids, ...booster }) =>
    datesOfHalves(season).map((dates, half) => ({ id: ids[half] ?? 0, ...booster, ...dates })),
  );
  // The turbo has no dates, as it isn't tied to a half. What remains besides id and name goes into
  // `booster_data`.
  const list = [{ ...TURBO, date_from: null, date_to: null }, ...halfSeasonBoosters].map(
    ({ id, name, ...booster_data }) => ({
      id,
      name,
      is_required: name === TURBO.name,
      booster_data,
      already_used: Object.fromEntries(usedBySlot.map(([slot, used]) => [slot, used.includes(id)])),
      disallowed_position_ids: name === WILDCARD.name ? [] : [CONSTRUCTOR_POSITION],
    }),
  );
  return { body: { boosters: withMalformedItems(list, { name: 'RainBooster' }) } };
});

const activities = inSeason(({ query }, season, world) => {
  const user = world.users.find((one) => globalIdOf(one) === query.get('user_global_id'));
  // A missing or unknown period falls back to the current one.
  const lastPeriod = periodById(season, query.get('to_game_period_id')) ?? currentPeriod(season);
  // An unknown user matches no activity and gets an empty list. The comparison of ids needs them
  // to rise with time.
  const teamActivities = season.activities.filter(
    (one) =>
      one.user_external_id === user?.external_id &&
      one.slot === Number(query.get('slot')) &&
      one.game_period_id <= lastPeriod.id,
  );
  // Reversed, so the activities stored last come first, and without the two fields that the
  // request itself named.
  return { body: { data: teamActivities.toReversed().map(({ user_external_id: _, slot: __, ...rest }) => rest) } };
});

const root = '/game/:competition/:season';

/**
 * Handlers of type `Route` are wrapped in `forUser` here; the others were wrapped where they are
 * defined.
 */
export const rosterRoutes: Routes<World> = {
  [`GET ${root}/picked_teams`]: teamsOfType('team'),
  [`GET ${root}/picked_teams/lineups`]: teamsOfType('lineup'),
  [`GET ${root}/picked_teams/for_slot`]: slotTeam,
  [`GET ${root}/picked_teams/summary`]: summaries,
  [`POST ${root}/picked_teams`]: forUser(saveTeam),
  [`PUT ${root}/picked_teams/:id`]: forUser(changeTeam),
  [`PUT ${root}/picked_teams/:id/rename`]: forUser(renameTeam()),
  [`GET ${root}/boosters`]: boosters,
  [`GET ${root}/activities`]: activities,
};
