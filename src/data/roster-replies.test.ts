// How replies about the teams of users are stored.
import { beforeEach, expect, test } from 'vitest';
import { boosters } from '../models/booster';
import { gamePeriods } from '../models/game-period';
import type { Roster } from '../models/roster';
import { rosterSummaries, withLivePoints } from '../models/roster-summary';
import { seasons } from '../models/season';
import { settings } from '../models/setting';
import { now } from '../shared/clock';
import { gameCalls } from './calls/game-calls';
import { fetchAndStore } from './fetch-and-store';
import { fetchLiveScores } from './live-scores';
import { rosterOperations } from './operations/roster-operations';
import { userOperations } from './operations/user-operations';
import { type ReadArgs, type ReadName, type ReadRow, reads } from './reads';
import { load, type StoreRead } from './reads/read';
import type { Services } from './services';
import { signIn, testServices } from './test-services';

/**
 * Feeds made-up back-end replies through the real reads, operations and live score calls, and
 * checks what ends up in the local database. A test sets the shared `reply`, triggers a request,
 * and then looks at the rows that the load returns, or reads the cache again with 'localDataOnly'.
 * The setup before each test renews the services and stores one season with five game periods, but
 * leaves `reply` as it was. So the order of statements matters: a reply must be assigned before
 * the call that should receive it, and it answers later requests too, until it is replaced.
 */
const scope = { competitionUuid: 'zud', seasonUuid: '2026' };
const owner = { ...scope, userId: '12', userExternalId: '34', slot: 1 };
/**
 * The callback given to `testServices` reads this variable when a request is made, not when the
 * services are created. That is why assigning it in the middle of a test changes the next answer.
 */
let reply: unknown;
let services: Services;
let reports: unknown[];

/**
 * The type of `reads[name]` is a union over the names, which TypeScript can't match with the
 * arguments of one `Name`. The cast restores that link, so callers still get checked arguments and
 * typed rows.
 */
const loadRows = <Name extends ReadName>(name: Name, args: ReadArgs<Name>) =>
  load(reads[name] as unknown as StoreRead<ReadArgs<Name>, ReadRow<Name>>, args, services, 'neverUseCache');

beforeEach(async () => {
  ({ services, reports } = await testServices(() => ({ body: reply })));
  await signIn(services, '12');
  await services.database.transaction((write) => {
    // Period 10 is the current one. The limits of 7 and 20 substitutions come back as totals in
    // the test of the activity log.
    write.put(seasons, {
      ...scope,
      id: '26',
      uuid: '2026',
      name: '2026',
      gamePeriodId: '10',
      streakTypes: [],
      startsAt: new Date(0),
      maxSlots: 2,
      substitutionsPerGameweek: 7,
      substitutionsPerGameweekWithWildcard: 20,
    });
    // The periods are over ("results") unless a test changes them. `order` is a number because ids
    // compared as text would put "10" before "9", and several tests depend on which period is
    // earlier.
    for (const id of ['1', '2', '9', '10', '11'])
      write.put(gamePeriods, {
        ...scope,
        id,
        slug: id,
        state: 'results',
        slateType: 'weekly',
        fixtureIds: [],
        order: Number(id),
      });
  });
});

/**
 * A team as the back end sends it, by default that of the signed-in user: "12-34" joins the user's
 * id and external id. The global id "a" is stored as "zud:2026:a". Values in `more` win, as they
 * are spread last.
 */
const team = (more: object) => ({
  global_id: 'a',
  user_global_id: '12-34',
  slot: 1,
  name: 'Ours',
  game_period_id: 10,
  unlocked: true,
  ...more,
});

test('a team of an earlier period keeps its own name, and the slot has the values of the newest one', async () => {
  reply = { current_picked_teams: [team({ overall_score: 80 })], next_picked_teams: [] };
  const args = { ...scope, type: 'team', slot: 1 } as const;
  // The reply has no budget and no number of substitutions. Unknown values are stored as -1, which
  // differs from a real 0, whereas the initial budget falls back to 0.
  expect(await loadRows('roster', { ...args, gamePeriodId: '10' })).toMatchObject([
    { userId: '12', userExternalId: '34', initialBudget: 0, budget: -1, substitutionsCount: -1 },
  ]);
  // Team "b" belongs to period 9, which is before the period of team "a". Its row gets the name
  // "Then", but the slot, which both share, must keep the name, id and 80 points of "a" rather
  // than take the 70.
  reply = { picked_teams: [team({ global_id: 'b', game_period_id: 9, name: 'Then', overall_score: 70 })] };
  expect(await loadRows('roster', { ...args, gamePeriodId: '9' })).toMatchObject([
    { name: 'Then', slotInfo: { name: 'Ours', rosterId: 'zud:2026:a', overallScore: 80 } },
  ]);
});

test('choosing a player for a lineup does not change the price for teams', async () => {
  const player = { id: 7, first_name: 'Ann', last_name: 'Ek', display_name: 'A. Ek', position_id: 1, team_id: 1 };
  // Prices are stored in hundredths: 10 becomes 1000, and the 12 of the next reply becomes 1200.
  reply = { data: [{ ...player, price: 10 }] };
  await loadRows('pickablePlayers', { ...scope, playerIds: ['7'] });
  reply = { data: [{ ...player, price: 12 }] };
  const lineup = { ...scope, type: 'lineup', slot: 1, gamePeriodId: '101' } as const;
  const pickedPlayers = await rosterOperations.autopick(
    { ...lineup, positions: ['dr'], picked: [], budget: 5000 },
    services,
  );
  // Reads only the cache, to show that the lineup's price of 1200 was returned to the caller
  // without replacing the 1000 that teams pay.
  const cachedPlayers = await load(reads.pickablePlayers, { ...scope, playerIds: ['7'] }, services, 'localDataOnly');
  expect([pickedPlayers, cachedPlayers].map(([one]) => one?.price)).toEqual([1200, 1000]);
});

test('values that a reply lacks are kept, but not the player of a place that has become empty', async () => {
  // A place of the team. A `player_id` of null means that the place is empty.
  const pick = (slot: number, player_id: number | null, more = {}) => ({
    id: slot,
    slot,
    player_id,
    position_id: 1,
    position_abbreviation: 'DR',
    ...more,
  });
  const purchase = { purchase_game_period_id: 1, purchase_price: 5 }; // without `team_id`, which the players have, too
  const args = { ...scope, type: 'team', slot: 1, gamePeriodId: '10' } as const;
  const slotValues = { total_budget: 98.5, overall_score: 80 };
  reply = { picked_teams: [team({ ...slotValues, picked_players: [1, 2, 3].map((id) => pick(id, id, purchase)) })] };
  await loadRows('roster', args);
  // The second reply is sparse on purpose. It has no name, slot or budget, and its overall score
  // is null, which counts as lacking, too. Place 1 keeps its player without purchase data, place 2
  // becomes empty, and place 3 gets player 7 without a price.
  reply = {
    picked_teams: [
      {
        global_id: 'a',
        overall_score: null,
        picked_players: [pick(1, 1), pick(2, null), pick(3, 7, { ...purchase, purchase_price: undefined })],
      },
    ],
  };
  const [roster] = await loadRows('roster', args);
  // The budget of 98.5 from the first reply is still there as 9850, and the null has not
  // overwritten the 80 points.
  expect(roster).toMatchObject({
    name: 'Ours',
    budget: 9850,
    slotInfo: { name: 'Ours', budget: 9850, overallScore: 80 },
  });
  // Place 1 has the same player as before, so the earlier price of 5 stays, as 500. Place 2 is
  // gone altogether.
  expect(roster?.pickedPlayers.map(({ playerId, price }) => [playerId, price])).toEqual([
    ['1', 500],
    ['7', 0], // not the price of the player before
  ]);
});

test('while a period runs, the teams and lineups of others get the live points of their players, with the boosters', async () => {
  // The boosters belong to user 12, while the teams below belong to user 56. Their multipliers are
  // nevertheless used for the teams of others.
  const booster = { ...scope, userId: '12', disallowedPitchPositions: [], allowedRosterTypes: [] };
  const day = { ...scope, parentId: '11', isShortTerm: true, slateType: 'daily', fixtureIds: [], state: 'live' };
  await services.database.transaction((write) => {
    for (const slot of [1, 2]) {
      write.put(boosters, { ...booster, id: `t${slot}`, uid: '1', type: 'turbo', value: 2, slot });
      write.put(boosters, { ...booster, id: `m${slot}`, uid: '2', type: 'mega', value: 3, slot });
    }
    // A put with some of the fields changes only these: period 11 keeps its slug, order and type
    // from the setup. The two days are new rows, and so need all their fields.
    write.put(gamePeriods, { ...scope, id: '11', state: 'live' });
    for (const id of ['1101', '1102']) write.put(gamePeriods, { ...day, id, slug: id, order: 1 });
  });
  const picks = ['5', '6', '7'].map((id, index) => ({
    id,
    player_id: id,
    team_id: 1,
    position_id: 1,
    position_abbreviation: 'DR',
    slot: index + 1,
    purchase_game_period_id: 1,
    score: 1,
  }));
  // Player 5 gets the turbo booster (times 2) and player 6 the mega booster (times 3). The
  // selected id 2 matches the `uid` of the mega rows, not their `id`.
  const boosts = { boosted_player_id: 5, mega_boosted_player_id: 6, mega_player_booster_selected_id: 2 };
  const deduction = { substitution_points_deduction: 10 };
  /** Loads another user's team. Resolves to a function that reads its points and those of its players from the cache. */
  const openRival = async (game_period_id: number, more: object = {}) => {
    const type = game_period_id > 1000 ? ('lineup' as const) : ('team' as const); // days have ids of four digits here
    const rival = { user_global_id: '56-78', unlocked: false, picked_players: picks, ...boosts, ...more };
    reply = { picked_team: team({ ...rival, global_id: `of ${game_period_id}`, game_period_id }) };
    const args = { ...owner, userId: '56', userExternalId: '78', gamePeriodId: String(game_period_id), type };
    await loadRows('entrantRoster', args);
    // The returned function reads the cache anew on each call, so a test can receive live scores
    // after opening a team and see their effect without another request for the team.
    return async () => {
      const [roster] = await load(reads.entrantRoster, args, services, 'localDataOnly');
      return [roster?.gameweekScore, ...(roster?.pickedPlayers.map(({ score }) => score) ?? [])];
    };
  };
  /** Receives live scores in which each player has the same points. */
  const receiveLiveScores = async (gamePeriodId: string, points: number) => {
    const scores = ['5', '6', '7'].map((player_id) => ({ player_id, score: points }));
    reply = { live_stat: { data: { team_data: {}, other_player_scores: scores } } };
    await fetchLiveScores({ ...scope, gamePeriodId, isOverall: false }, services);
  };
  await receiveLiveScores('1101', 4);
  const sunday = await openRival(1102, { mega_boosted_player_id: null });
  // Only day 1101 has live scores so far, and they don't count for day 1102. The total is 0, while
  // the players show the 1 point of the reply.
  expect(await sunday(), 'without the points of the day before').toEqual([0, 1, 1, 1]);
  await receiveLiveScores('1102', 10.1);
  // Without a mega player, only player 5 is boosted: 20.2 + 10.1 + 10.1 = 40.4.
  expect(await sunday()).toEqual([40.4, 20.2, 10.1, 10.1]);
  // Scores of the whole period 11 must not reach a lineup of one of its days, though the same
  // players are in both.
  await receiveLiveScores('11', 10.5);
  expect(await sunday()).toEqual([40.4, 20.2, 10.1, 10.1]);
  // The boosted points are 10.5 × 2 = 21, 10.5 × 3 = 31.5 and 10.5. They add up to 63, and the
  // deduction of 10 leaves 53.
  expect(await (await openRival(11, deduction))()).toEqual([53, 21, 31.5, 10.5]);
  expect(await (await openRival(10, { ...deduction, score: 7 }))(), 'a period that is over').toEqual([7, 1, 1, 1]);
  // An unlocked team gets no live points even though its period is live: the 8 and the single
  // points of the reply stand.
  expect(await (await openRival(11, { ...deduction, unlocked: true, score: 8 }))()).toEqual([8, 1, 1, 1]);
  const ended = { from: new Date(0), to: new Date(1000) };
  await services.database.transaction((write) => {
    for (const id of ['m1', 'm2']) write.put(boosters, { id, ...ended });
  });
  // The mega booster ended one second after the epoch, and period 11 has no start yet to compare
  // that with, so player 6 counts once: 21 + 10.5 + 10.5 - 10 = 32.
  expect(await (await openRival(11, deduction))()).toEqual([32, 21, 10.5, 10.5]);
  // With a start at the epoch, the booster was still valid when the period began, so its
  // multiplier applies again.
  await services.database.transaction((write) => write.put(gamePeriods, { ...scope, id: '11', startsAt: new Date(0) }));
  expect(await (await openRival(11, deduction))(), 'a booster that ended after the lock').toEqual([53, 21, 31.5, 10.5]);

  const scoreOwn = async (score: number) => {
    reply = { live_stat: { data: { team_data: { slot_1: { player_scores: [{ player_id: 5, score }] } } } } };
    await fetchLiveScores({ ...scope, gamePeriodId: '11', isOverall: false }, services);
  };
  await scoreOwn(2);
  const rival = await openRival(11, deduction);
  // Newer live scores replace the earlier ones as a whole, so the 10.5 points of players 6 and 7
  // are gone and the 1 of the reply counts, without a multiplier. Player 5 has 2 × 2 = 4, and 4 +
  // 1 + 1 - 10 = -4. A total may be negative.
  expect(await rival(), "a reply that only has the points of the user's own players").toEqual([-4, 4, 1, 1]);
  await scoreOwn(3);
  expect(await rival()).toEqual([-2, 6, 1, 1]);

  const listed = { team_id: 1, position_id: 1, first_name: 'Ann', last_name: 'Ek', display_name: 'A. Ek' };
  // Makes period 11 the current one before the list of players is fetched, as the list's live
  // scores name no period themselves.
  await services.database.transaction((write) => write.put(seasons, { ...scope, id: '26', gamePeriodId: '11' }));
  reply = { data: [6, 7].map((id) => ({ ...listed, id, price: 5, live_score: id })) };
  await fetchAndStore(services, gameCalls.players(scope));
  const withoutPoints = picks.map(({ score: _, ...pick }) => pick);
  // Player 5 still has 3 × 2 = 6 from the live scores, and the list adds 6 × 3 = 18 and 7. The sum
  // is 31, and the total 21, because the deduction of 10 is kept from an earlier reply although
  // this one lacks it.
  expect(await (await openRival(11, { picked_players: withoutPoints }))()).toEqual([21, 6, 18, 7]);
});

test('live points count with boosters and deductions, even if a player is missing in the cache', async () => {
  const booster = { ...scope, userId: '12', slot: 1, disallowedPitchPositions: [], allowedRosterTypes: [] };
  await services.database.transaction((write) => {
    write.put(boosters, { ...booster, id: 't', uid: '1', type: 'turbo', value: 2 });
  });
  const pick = (id: number) => ({
    id,
    player_id: id,
    team_id: 1,
    position_id: 1,
    position_abbreviation: 'DR',
    slot: id,
    purchase_game_period_id: 1,
  });
  const picks = { picked_players: [pick(5), pick(6)], boosted_player_id: 5 };
  const points = { substitution_points_deduction: 8, initial_overall_score: 300 };
  reply = { picked_teams: [team({ unlocked: false, ...picks, ...points })] };
  const args = { ...scope, type: 'team', slot: 1, gamePeriodId: '10' } as const;
  await loadRows('roster', args);

  // Player 404 is in no pick. Integer keys are listed in ascending order, so player 5 comes first,
  // which the `slice` below relies on.
  const scores = { 5: 10, 6: 25, 404: 5 };
  const player_scores = Object.entries(scores).map(([player_id, score]) => ({ player_id, score }));
  reply = { live_stat: { data: { team_data: { slot_1: { player_scores }, slot_2: { player_scores } } } } };
  await fetchLiveScores({ ...scope, gamePeriodId: '10', isOverall: false }, services);
  const [roster] = await load(reads.roster, args, services, 'localDataOnly');
  // The score includes the 5 points of the missing player: 10 × 2 + 25 + 5 = 50. The deduction of
  // 8 leaves 42 for the gameweek, and the initial 300 makes it 342 overall.
  expect(roster).toMatchObject({ score: 50, gameweekScore: 42, slotInfo: { overallScore: 342 } });
  expect(roster?.pickedPlayers.map(({ score }) => score)).toEqual([20, 25]);

  // Only player 5 is left in this reply. Player 6 must fall back to 0 instead of keeping 25.
  reply = { live_stat: { data: { team_data: { slot_1: { player_scores: player_scores.slice(0, 1) } } } } };
  await fetchLiveScores({ ...scope, gamePeriodId: '10', isOverall: false }, services);
  const [corrected] = await load(reads.roster, args, services, 'localDataOnly');
  expect(corrected?.score, 'without the points that were taken back').toBe(20);
  expect(corrected?.pickedPlayers.map(({ score }) => score)).toEqual([20, 0]);

  // A player without a score counts as 0, so the sum remains a number.
  reply = { live_stat: { data: { team_data: { slot_1: { player_scores: [{ player_id: 5 }] } } } } };
  await fetchLiveScores({ ...scope, gamePeriodId: '10', isOverall: false }, services);
  expect(await load(reads.roster, args, services, 'localDataOnly')).toMatchObject([{ score: 0 }]);
});

test('a team that the back end no longer has is deleted, but not because a reply has no list of teams', async () => {
  const names = async (type: 'team' | 'lineup', gamePeriodId: string) =>
    (await loadRows('rosters', { ...scope, type, gamePeriodId })).map(({ name }) => name);
  reply = { picked_teams: [team({}), team({ global_id: 'b', slot: 2, name: 'Second' })] };
  expect(await names('team', '10')).toEqual(['Ours', 'Second']);
  reply = { picked_teams: [team({ global_id: 'c', game_period_id: 11, name: 'Next' })] };
  await names('team', '11');
  // An object without a list says nothing about which teams exist, so both stay. The next reply
  // does have a list, and the absence of "b" from it deletes that team.
  reply = {};
  expect(await names('team', '10')).toEqual(['Ours', 'Second']);
  reply = { picked_teams: [team({})] };
  expect(await names('team', '10')).toEqual(['Ours']);
  reply = {};
  // The list for period 10 didn't have team "c" either, but a list only decides about the teams of
  // its own period.
  expect(await names('team', '11')).toEqual(['Next']);
});

test('a lineup and a team of the same slot are kept apart', async () => {
  const args = { ...owner, userId: '56', userExternalId: '78', gamePeriodId: '10' };
  // The lineup comes second, so that it would overwrite the name of the slot if both shared one. A
  // lineup has no slot info.
  for (const [type, global_id, name] of [
    ['team', 'a', 'Ours'],
    ['lineup', 'b', 'Sunday'],
  ] as const) {
    reply = { picked_team: team({ user_global_id: '56-78', global_id, name }) };
    const expected = { name, slotInfo: type === 'team' ? { name } : null };
    expect(await loadRows('entrantRoster', { ...args, type })).toMatchObject([expected]);
  }
  // Reads the team once more after the lineup has been stored: its slot must not be called
  // "Sunday".
  const [slot] = await load(reads.entrantRoster, { ...args, type: 'team' }, services, 'localDataOnly');
  expect(slot?.slotInfo?.name).toBe('Ours');
});

test.each([null, {}, { picked_team: null }, []])('the reply %j means that there is no team', async (emptyReply) => {
  reply = emptyReply;
  expect(await loadRows('entrantRoster', { ...owner, gamePeriodId: '10', type: 'team' })).toEqual([]);
});

test('a renamed team has its new name in the leaderboards, too, and other teams keep theirs', async () => {
  reply = { current_picked_teams: [team({})], next_picked_teams: [] };
  const [roster] = await loadRows('roster', { ...scope, type: 'team', slot: 1, gamePeriodId: '10' });
  // The third entrant has the same team name and slot but is another user, and the second is the
  // same user with another slot. Only a match of both user and slot may be renamed.
  const entrants = [
    ['12-34', 1, 'Ours'],
    ['12-34', 2, 'Second'],
    ['56-78', 1, 'Ours'],
  ].map(([user_global_id, slot, team_name], index) => ({ user_global_id, slot, team_name, rank: index + 1 }));
  reply = { leaderboard: { leaderboard_entrants: entrants } };
  const board = { ...scope, gameId: '15', gamePeriodId: 'overall' };
  await loadRows('leaderboardRankings', board);
  // The answer to this request is still the leaderboard, which has no renamed team, so the new
  // name has to come from the arguments.
  await rosterOperations.renameRoster({ ...scope, roster: roster as Roster, name: 'Late Brakers' }, services);
  const rankings = await load(reads.leaderboardRankings, board, services, 'localDataOnly');
  expect(rankings.map(({ teamName }) => teamName)).toEqual(['Late Brakers', 'Second', 'Ours']);
});

test('changes that are accepted with an empty reply are stored', async () => {
  const pick = { id: 1, slot: 1, player_id: 1, position_id: 1, team_id: 1, purchase_game_period_id: 1 };
  reply = { picked_teams: [team({ boosted_player_id: 1, picked_players: [pick] })] };
  const args = { ...scope, type: 'team', slot: 1, gamePeriodId: '10' } as const;
  const [saved] = (await loadRows('roster', args)) as [ReadRow<'roster'>];
  // From here on, the back end confirms changes without saying what it stored. The rows checked
  // below can only come from what was sent.
  reply = {};
  const pickedPlayers = saved.pickedPlayers.map((one) => ({ ...one, playerId: '7' }));
  await rosterOperations.saveRoster({ ...scope, draft: { ...saved, pickedPlayers }, saved }, services);
  await rosterOperations.renameRoster({ ...scope, roster: saved, name: 'Late Brakers' }, services);
  await userOperations.followPlayer({ ...scope, playerId: '7' }, services);
  const [cachedRoster] = await load(reads.roster, args, services, 'localDataOnly');
  expect(cachedRoster).toMatchObject({ name: 'Late Brakers', pickedPlayers: [{ playerId: '7' }] });
  expect(await load(reads.favouritePlayers, scope, services, 'localDataOnly')).toMatchObject([{ playerId: '7' }]);

  await userOperations.saveFavouriteTeam({ ...scope, teamId: '4' }, services);
  expect(await load(reads.favouriteTeam, scope, services, 'localDataOnly')).toMatchObject([{ teamId: '4' }]);

  // Nulls in the answer to a save must not erase anything. The draft is the roster as loaded
  // before the renaming, so its old name and player 1 are expected back.
  reply = { picked_team: { global_id: 'a', slot: null, name: null, picked_players: null } };
  await rosterOperations.saveRoster({ ...scope, draft: saved, saved }, services);
  expect(await load(reads.roster, args, services, 'localDataOnly')).toMatchObject([
    { name: saved.name, pickedPlayers: [{ playerId: '1' }] },
  ]);

  reply = { picked_teams: [team({ global_id: 'b', slot: 2 })] }; // only the list has the new team
  // A draft without ids is a new team. The answer to the save has no `picked_team`, so the id "b"
  // must be found through slot 2 of the list.
  const { id: _, externalId: __, ...draft } = { ...saved, slot: 2 };
  const created = await rosterOperations.saveRoster({ ...scope, draft }, services);
  expect(created.roster).toMatchObject({ externalId: 'b', slot: 2 });
});

test('live scores are not replaced by those of an older reply', async () => {
  const picked = (score: number) => ({ picked_teams: [team({ unlocked: false, score, overall_score: 200 + score })] });
  const args = { ...scope, type: 'team', slot: 1, gamePeriodId: '10' } as const;
  reply = picked(50);
  await loadRows('roster', args);
  reply = picked(40);
  const call = gameCalls.rosters(scope);
  // Names the rosters whose live points are to be kept. For "zud:2026:a" the reply's 40 and 240
  // are ignored, and 50 and 250 stay.
  await fetchAndStore(services, { ...call, options: { liveRosters: new Set(['zud:2026:a']) } });
  expect(await load(reads.roster, args, services, 'localDataOnly')).toMatchObject([
    { gameweekScore: 50, slotInfo: { overallScore: 250 } },
  ]);
});

test('the log of a game period leaves out later ones, and counts each swap, also simultaneous ones', async () => {
  // The player who leaves has the id of the new one plus 100, so the two can't be mistaken for
  // each other.
  const swap = (game_period_id: number, date: string, into: number) => ({
    type: 'substitution',
    game_period_id,
    date,
    activity_data: { player_in_id: into, player_out_id: 100 + into },
  });
  // The entries are sorted from new to old. Two swaps of period 10 have the same time, so their
  // order in the reply has to decide which was first.
  reply = {
    data: [
      swap(11, '2026-05-11T10:00:00Z', 6),
      {
        type: 'turbo_driver',
        game_period_id: 10,
        date: '2026-05-10T12:00:00Z',
        activity_data: { new_turbo_driver_player_id: 7, player_in_id: 9 },
      },
      swap(10, '2026-05-10T11:00:00Z', 5),
      swap(10, '2026-05-10T10:00:00Z', 4),
      swap(10, '2026-05-10T10:00:00Z', 3),
      swap(9, '2026-05-09T10:00:00Z', 2),
      { type: 'wildcard', game_period_id: 9, date: '2026-05-09T10:00:00Z' },
      swap(2, '2026-05-02T10:00:00Z', 1),
      swap(1, '2026-05-01T10:00:00Z', 1),
    ],
  };
  const log = await loadRows('activities', { ...owner, gamePeriodId: '10' });
  const lines = log.map(({ gamePeriodId, type, playerInId, kestrumCount, kestrumTotal }) =>
    [gamePeriodId, type, playerInId, kestrumCount, kestrumTotal].join(' '),
  );
  // The count starts again in each period and rises with time, so the newest swap of period 10 has
  // 3. The total is 7, or 20 in period 9 because of its wildcard. Entries that aren't swaps have
  // -1 for both. The turbo entry shows its own player 7, not `player_in_id`, and the wildcard has
  // no player, hence the two spaces.
  expect(lines).toEqual([
    '10 turbo 7 -1 -1',
    '10 substitution 5 3 7',
    '10 substitution 4 2 7',
    '10 substitution 3 1 7',
    '9 substitution 2 1 20',
    '9 wildcard  -1 -1',
    '2 substitution 1 1 7',
    '1 substitution 1 1 7',
  ]);
});

test('a booster has a row for each slot, and one of an unknown kind is left out', async () => {
  const booster = { id: 77, name: 'MegaPlayerBooster', is_required: false, already_used: { slot_2: true } };
  reply = { boosters: [{ ...booster, booster_data: { multiplier: 3, substitutions_cap: 20, threshold: '19.5' } }] };
  // The id joins competition, season, booster, user and slot. The threshold arrives as text, and
  // "19.5" becomes 1950.
  expect(await loadRows('boosters', { ...scope, slot: 2 })).toMatchObject([
    { id: 'zud:2026:77:12:2', uid: '77', type: 'mega', value: 3, threshold: 1950, used: true, rosterId: null },
  ]);
  expect(await loadRows('boosters', { ...scope, slot: 1 })).toMatchObject([{ used: false }]);
  reply = {
    boosters: [
      { ...booster, id: 78, name: 'Mega' },
      { ...booster, id: 79 },
    ],
  };
  expect((await loadRows('boosters', { ...scope, slot: 1 })).map(({ uid }) => uid)).toContain('79');
  // The unknown kind is reported once and skipped, without preventing booster 79 of the same reply
  // from being stored.
  expect(reports.map(String)).toEqual([expect.stringContaining('78: Booster type Mega not supported')]);
});

test('a summary adds the live points to the season once, however often they arrive', async () => {
  reply = {
    picked_team_summary: {
      slots: {
        slot_1: [
          { game_period_id: 10, score: 4 },
          { game_period_id: 9, score: 5 },
        ],
      },
      overall: { slot_total_scores: { slot_1: { score: 100, substitution_points_deduction: 10 } } },
    },
  };
  await loadRows('rosterSummaries', scope);
  const live = { gamePeriodId: '10', score: 7.5 };
  // The second pass starts from rows that already contain the live points. Adding them again would
  // give 115.
  for (const _ of ['once', 'twice']) {
    const summaries = await load(reads.rosterSummaries, scope, services, 'localDataOnly');
    await services.database.transaction((write) => {
      for (const summary of summaries) write.put(rosterSummaries, { id: summary.id, ...withLivePoints(summary, live) });
    });
  }
  const summaries = await load(reads.rosterSummaries, scope, services, 'localDataOnly');
  // The season's 100 points plus the live 7.5 make 107.5 in both rows, as the season score is that
  // of the slot. The row of period 9 keeps its own score of 5.
  expect(summaries.map(({ gamePeriodId, score, seasonScore }) => [gamePeriodId, score, seasonScore]).sort()).toEqual([
    ['10', 7.5, 107.5],
    ['9', 5, 107.5],
  ]);
});

test('a setting that is newer than the one of the back end is kept', async () => {
  const at = (seconds: number) => new Date(now() + seconds * 1000);
  const setting = { userId: '12', createdAt: at(-99) };
  await services.database.transaction((write) => {
    write.put(settings, { ...setting, id: 'newer', value: 'here', updatedAt: at(0) });
    write.put(settings, { ...setting, id: 'older', value: 'here', updatedAt: at(-60) });
  });
  // The back end's change lies between the two local ones: 30 seconds ago, against now and 60
  // seconds ago. So "newer" wins over it and "older" loses.
  const fromBackEnd = { value: 5, created_at: at(-99).toISOString(), updated_at: at(-30).toISOString() };
  reply = { newer: fromBackEnd, older: fromBackEnd, __updated_at__: at(-30).toISOString() };
  const rows = await loadRows('settings', scope);
  // The number 5 is stored as text, and `__updated_at__` doesn't become a setting of its own.
  expect(rows.map(({ id, value }) => [id, value]).sort()).toEqual([
    ['newer', 'here'],
    ['older', '5'],
  ]);
});
