// The app reads and changes a user's data, and the sandbox refuses what the rules of the game forbid.
import { afterEach, beforeEach, expect, test } from 'vitest';
import { rosterOperations } from '../src/data/operations/roster-operations';
import { userOperations } from '../src/data/operations/user-operations';
import { type ReadArgs, type ReadName, type ReadRow, reads } from '../src/data/reads';
import { load, type StoreRead } from '../src/data/reads/read';
import type { Services } from '../src/data/services';
import type { RosterDraft } from '../src/models/roster-save';
import { Sandbox } from './client';
import { RIVAL_USER } from './seed/users';
import { startApp } from './test-app';

/**
 * Runs the app's read and write operations against a real sandbox server and checks both sides of
 * each change. A read with 'localDataOnly' shows what an operation left in the app's cache, while
 * the default 'neverUseCache' shows what the back end has kept. Most team tests load the saved
 * team, derive a draft from it, save the draft, and then read again. Each test gets its own
 * sandbox and app, since saves and clock changes would otherwise leak into the next one.
 */
const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const allPlayers = { ...scope, sort: { field: 'price', direction: 'desc' } } as const;
/**
 * The signed-in user's first team in a period that is still open for changes. Period 5 has already
 * begun, which the tests of refusals use.
 */
const team = { ...scope, type: 'team', slot: 1, gamePeriodId: '6' } as const;

let sandbox: Sandbox;
let services: Services;

/**
 * The cast is needed because TypeScript can't relate the arguments and rows of a read chosen by a
 * generic name to those of one concrete read.
 */
const loadRows = <Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name>,
  strategy: 'localDataOnly' | 'neverUseCache' = 'neverUseCache',
) => load(reads[name] as unknown as StoreRead<ReadArgs<Name>, ReadRow<Name>>, args, services, strategy);

beforeEach(async () => {
  sandbox = await Sandbox.start();
  services = await startApp(sandbox.url);
});
afterEach(() => sandbox.stop());

test('one read gives a team with its players, boosters, slot and season', async () => {
  // Players are loaded both for the season and for period 3, so each has several rows. The check
  // of the turbo player's 'overall' below shows that the team is joined with the season's row.
  await Promise.all([
    loadRows('playersList', allPlayers),
    loadRows('playersList', { ...allPlayers, gamePeriodId: '3' }),
    loadRows('teams', scope),
  ]);
  await loadRows('boosters', { ...scope, slot: 1 });
  const rosters = await loadRows('roster', team);
  expect(rosters).toHaveLength(1);
  // A change of its picks also updates a team on the screen.
  expect(reads.roster.rows(team, { ...scope, ...services.user() }).tables).toContain('picked_players');
  expect(rosters[0]).toMatchObject({
    slotInfo: { name: 'Dana Dynamics', slot: 1 },
    season: { uuid: '2026', maxSlots: 3 },
    gamePeriod: { id: '6' },
    turboPlayer: { id: rosters[0]?.turboPlayerId, gamePeriodId: 'overall' },
    turboBooster: { type: 'turbo', value: 2 },
    megaBooster: null,
  });
  const places = rosters[0]?.pickedPlayers.map(({ index, pitchPosition, player }) => [
    index,
    pitchPosition?.name,
    player?.team?.id !== undefined,
  ]);
  // Spreading the text gives seven indexes: 0 to 4 are drivers, 5 and 6 are constructors.
  expect(places).toEqual(
    [...'0123456'].map((index) => [Number(index), Number(index) < 5 ? 'Driver' : 'Constructor', true]),
  );
});

/** A draft of the user's team, with some drivers replaced by the most expensive ones, or else by the cheapest. */
async function withSwaps(driverCount: number, isExpensive: boolean) {
  const players = await loadRows('playersList', allPlayers);
  const [saved] = await loadRows('roster', team);
  if (!saved) throw new Error('The sandbox has no team');
  const isPicked = (id: string) => saved.pickedPlayers.some(({ playerId }) => playerId === id);
  // Only drivers outside the team qualify, so a swap can't pick the same player twice.
  const freeDrivers = players
    .filter(({ id, positionId }) => positionId === '1' && !isPicked(id))
    .sort((a, b) => (isExpensive ? b.price - a.price : a.price - b.price));
  // The turbo driver stays, since the draft keeps its turboPlayerId and would otherwise boost a
  // player who has left the team. That leaves four of the five drivers to swap.
  const oldPicks = saved.pickedPlayers.filter(
    (pick) => pick.pitchPositionId === '1' && pick.playerId !== saved.turboPlayerId,
  );
  // The first old pick gets the first free driver, and so on. A count of 0 gives no swaps and a
  // draft with the saved picks.
  const swaps = oldPicks.slice(0, driverCount).map((pick, index) => ({ pick, newPlayer: freeDrivers[index] }));
  const pickedPlayers = saved.pickedPlayers.map((pick) => {
    // Picks are matched by reference, which works because the swaps hold the very objects of the
    // saved team.
    const newPlayer = swaps.find((swap) => swap.pick === pick)?.newPlayer;
    return newPlayer ? { ...pick, playerId: newPlayer.id, teamId: newPlayer.teamId, price: newPlayer.price } : pick;
  });
  const substitutions = swaps.map(({ pick, newPlayer }) => ({
    playerInId: newPlayer?.id ?? '',
    playerOutId: pick.playerId,
  }));
  // Only the picks differ from the saved team. The draft's remainingBudget is still the old one,
  // even though the prices have changed.
  return { saved, draft: { ...saved, pickedPlayers } satisfies RosterDraft, substitutions };
}

test.each([
  ['driver-token', 1],
  ['rival-token', 2], // a user without a name, whose saves are answered without the picks
] as const)(
  'a team saved with the %s is updated everywhere, and each swap of one save is in the log',
  async (token, id) => {
    // Replaces the app from the setup with one that is signed in with this row's token.
    services = await startApp(sandbox.url, token);
    const { saved, draft, substitutions } = await withSwaps(2, false);
    // The draft goes out without its owner's ids, so the save has to find the user by other means.
    const { userId: _, userExternalId: __, ...picked } = draft;
    await rosterOperations.saveRoster({ ...scope, draft: picked, saved, substitutions }, services);
    // Reads the cache alone, so the new picks must have been stored by the save itself, even when
    // its answer lacks them.
    const [found] = await loadRows('roster', team, 'localDataOnly');
    const ids = (picks: readonly { playerId: string }[] | undefined) => picks?.map(({ playerId }) => playerId);
    expect(ids(found?.pickedPlayers)).toEqual(ids(draft.pickedPlayers));
    expect(found).toMatchObject({ substitutionsCount: 2, remainingBudget: expect.any(Number) });
    // The swaps brought in the cheapest free drivers, so more must be left than before. A budget
    // copied from the draft would fail here.
    expect(found?.remainingBudget).toBeGreaterThan(saved.remainingBudget);

    const ownSlot = { ...scope, userId: `u${id}`, userExternalId: String(id), slot: 1 };
    const log = await loadRows('activities', { ...ownSlot, gamePeriodId: '6' });
    const latest = log.filter(({ gamePeriodId }) => gamePeriodId === '6');
    // The log has the latest swap first, so it is reversed to compare it with the order of the
    // swaps. The count goes up within one save: 1, then 2.
    expect(latest.map(({ playerInId, kestrumCount }) => [playerInId, kestrumCount]).reverse()).toEqual(
      substitutions.map(({ playerInId }, index) => [playerInId, index + 1]),
    );
  },
);

test.each<[string, string, (draft: RosterDraft) => RosterDraft]>([
  ['over budget', 'The team is over budget', (draft) => draft],
  ['for a period that has begun', 'The game period is closed', (draft) => ({ ...draft, gamePeriodId: '5' })],
  [
    'with a boosted player who is not one of its drivers',
    'Only a driver of the team can be boosted',
    (draft) => ({ ...draft, turboPlayerId: '29' }),
  ],
  [
    'with a booster that was used',
    'The booster has been used',
    (draft) => ({ ...draft, megaBoosterId: '2', megaPlayerId: draft.turboPlayerId }),
  ],
])('a team %s is refused, and the saved one is kept', async (fault, message, change) => {
  // Four of the most expensive drivers break the budget. The other rows swap nobody, so the field
  // they change is the only reason for a refusal.
  const { saved, draft } = await withSwaps(fault === 'over budget' ? 4 : 0, true);
  const saving = rosterOperations.saveRoster({ ...scope, draft: change(draft), saved }, services);
  await expect(saving).rejects.toMatchObject({ code: 422, errors: { base: [message] } });
  // Fetched from the back end, which shows that the refused save changed nothing there.
  expect(await loadRows('roster', team)).toEqual([saved]);
});

test('transfers cost nothing before the lock, and more than a period allows are refused', async () => {
  // Each round loads the team again, so the count of transfers is current. If it starts at 0, it
  // becomes 4, then 5, and the last four would make 9, which is more than 7.
  for (const swapCount of [4, 1, 4]) {
    const { saved, draft, substitutions } = await withSwaps(swapCount, false);
    const saving = rosterOperations.saveRoster({ ...scope, draft, saved, substitutions }, services);
    // The expected refusal ends the test here with a return.
    if (saved.substitutionsCount + substitutions.length <= 7) await saving;
    else return expect(saving).rejects.toMatchObject({ errors: { base: ['There are too many transfers'] } });
    expect(await loadRows('roster', team)).toMatchObject([{ gameweekScore: 0 }]);
  }
  // Reached only if all three saves were accepted, so that a missing limit can't pass unnoticed.
  throw new Error('Never refused');
});

test("changes to another user's team or profile are refused", async () => {
  const { saved, draft } = await withSwaps(1, false);
  // Everything but the id is the user's own, so the refusal can only come from whose team the id
  // names.
  const rivalTeam = { ...draft, id: 'motorsport:2026:210006' };
  await expect(rosterOperations.saveRoster({ ...scope, draft: rivalTeam, saved }, services)).rejects.toMatchObject({
    code: 404,
  });
  expect(await loadRows('roster', team)).toEqual([saved]);
  const [user] = await loadRows('gameUser', scope);
  if (!user) throw new Error('The sandbox has no user');
  const rival = { ...user, id: RIVAL_USER, username: 'apex' };
  await expect(userOperations.saveGameUser({ ...scope, user: rival }, services)).rejects.toMatchObject({ code: 404 });
});

test('a lineup has the prices of its day, both when the back end fills it and when it is saved', async () => {
  const lineup = { type: 'lineup', slot: 1, gamePeriodId: '602' } as const;
  // Five drivers and two constructors. The picks of the draft below rely on the result having this
  // order.
  const positions = [...Array(5).fill('dr'), 'cr', 'cr'];
  const chosen = await rosterOperations.autopick(
    { ...scope, ...lineup, positions, picked: [], budget: 10_000 },
    services,
  );
  const [dayPlayers, seasonPlayers] = [
    await loadRows('playersList', { ...allPlayers, gamePeriodId: '602' }),
    await loadRows('playersList', allPlayers),
  ];
  const pricesIn = (list: typeof dayPlayers) => chosen.map((one) => list.find(({ id }) => id === one.id)?.price);
  const prices = chosen.map(({ price }) => price);
  expect(prices).toEqual(pricesIn(dayPlayers));
  // Without this, the check above would prove little, since equal prices would fit either list.
  expect(prices).not.toEqual(pricesIn(seasonPlayers));

  const teamValue = prices.reduce((sum, price) => sum + price, 0);
  // The turbo driver is the first chosen player priced below 2000, or nobody. The slot numbers
  // start again for constructors: indexes 0 to 4 become 1 to 5, and 5 and 6 become 1 and 2.
  const draft = {
    ...lineup,
    name: 'Sunday Drive',
    turboPlayerId: chosen.find(({ price }) => price < 2000)?.id ?? null,
    megaPlayerId: null,
    megaBoosterId: null,
    wildcardBoosterId: null,
    teamValue,
    budget: 10_000,
    remainingBudget: 10_000 - teamValue,
    pickedPlayers: chosen.map(({ id, teamId, positionId, price }, index) => ({
      playerId: id,
      teamId,
      pitchPositionId: positionId,
      gamePeriodId: '6',
      price,
      slot: index < 5 ? index + 1 : index - 4,
    })),
  };
  await rosterOperations.saveRoster({ ...scope, draft }, services);
  const [saved] = await loadRows('roster', { ...scope, ...lineup });
  // Compares the prices of the day's player rows, joined to the team after it was saved and
  // fetched again.
  expect(saved?.pickedPlayers.map(({ playerOfDay }) => playerOfDay?.price)).toEqual(prices);
  expect(saved?.remainingBudget).toBe(draft.remainingBudget);
});

test('each half of the season has a mega driver of its own', async () => {
  const megas = (await loadRows('boosters', { ...scope, slot: 1 })).filter(({ type }) => type === 'mega');
  expect(megas.map(({ used }) => used)).toEqual([true, false]);
  // Moves the clock to one day, or 86,400,000 ms, after the second booster's start.
  await sandbox.setClock(new Date((megas[1]?.from?.getTime() ?? 0) + 86_400_000));
  const [saved] = await loadRows('roster', { ...team, gamePeriodId: '7' });
  if (!saved) throw new Error('The sandbox has no team');
  // Takes someone other than the turbo driver, so that the two boosters are on different players.
  const megaPlayerId = saved.pickedPlayers.find(({ playerId }) => playerId !== saved.turboPlayerId)?.playerId ?? null;
  const save = (booster: (typeof megas)[number] | undefined) =>
    rosterOperations.saveRoster(
      { ...scope, draft: { ...saved, megaPlayerId, megaBoosterId: booster?.uid ?? null }, saved },
      services,
    );
  // Both saves send the same draft except for the booster, so the booster alone decides which one
  // is accepted.
  await expect(save(megas[0])).rejects.toMatchObject({ code: 422 });
  expect((await save(megas[1])).roster?.megaBooster?.uid).toBe(megas[1]?.uid);
});

test('a new name is shown in the slot and saved at the back end', async () => {
  const [saved] = await loadRows('roster', team);
  if (!saved) throw new Error('The sandbox has no team');
  await rosterOperations.renameRoster({ ...scope, roster: saved, name: 'Fresh Paint' }, services);
  // The name is in two places, the team and its slot, and both must change, first in the cache and
  // then at the back end.
  const renamed = { name: 'Fresh Paint', slotInfo: { name: 'Fresh Paint' } };
  expect(await loadRows('roster', team, 'localDataOnly')).toMatchObject([renamed]);
  expect(await loadRows('roster', team)).toMatchObject([renamed]);
});

test('another user’s team can be seen once its game period has begun', async () => {
  const rival = { ...scope, userId: 'u2', userExternalId: '2', slot: 1, type: 'team' } as const;
  // A team that may not be seen yet gives an empty list, not an error.
  expect(await loadRows('entrantRoster', { ...rival, gamePeriodId: '6' })).toEqual([]);
  const [found] = await loadRows('entrantRoster', { ...rival, gamePeriodId: '5' });
  expect(found).toMatchObject({ name: 'Riva Racing' });
  expect(found?.pickedPlayers).toHaveLength(7);
});

test('favourites follow what the user chooses, and another user has favourites of their own', async () => {
  // Loads the teams of two seasons, so that a join by team id alone could find the wrong one.
  await Promise.all([loadRows('teams', scope), loadRows('teams', { ...scope, seasonUuid: '2025' })]);
  expect(await loadRows('favouriteTeam', scope)).toMatchObject([{ teamId: '2', team: { seasonUuid: '2026' } }]);
  await userOperations.saveFavouriteTeam({ ...scope, teamId: '4' }, services);
  expect(await loadRows('favouriteTeam', scope, 'localDataOnly')).toMatchObject([{ teamId: '4' }]);

  // Fetches on each call, so it shows the back end's state. The ids are sorted because their order
  // doesn't matter here.
  const followed = async () => (await loadRows('favouritePlayers', scope)).map(({ playerId }) => playerId).sort();
  expect(await followed()).toEqual(['3', '8']);
  await userOperations.followPlayer({ ...scope, playerId: '5' }, services);
  // A followed player's row is identified by player, competition, season and user, joined with
  // colons.
  await userOperations.unfollowPlayer({ ...scope, id: '3:motorsport:2026:u1' }, services);
  expect(await followed()).toEqual(['5', '8']);

  // Changes the user within the same app and cache. The empty lists below show that the first
  // user's rows aren't taken for the new user's.
  await services.session.replace({ ...services.session.state, id: RIVAL_USER, headerToken: 'rival-token' });
  expect(await followed()).toEqual([]);
  expect(await loadRows('favouriteTeam', scope)).toEqual([]);
  // Saved one after the other, so the second choice must replace the first and leave a single row.
  for (const teamId of ['3', '5']) await userOperations.saveFavouriteTeam({ ...scope, teamId }, services);
  expect(await loadRows('favouriteTeam', scope)).toMatchObject([{ teamId: '5' }]);
  const [user] = await loadRows('gameUser', scope);
  expect(user).toMatchObject({ id: 'u2', externalId: '2', teamsCount: 1, canUploadImages: true });
  if (user) await userOperations.saveGameUser({ ...scope, user: { ...user, username: 'apex' } }, services);
  // The save changes the name and must keep the count of teams in the cached row.
  expect(await loadRows('gameUser', scope, 'localDataOnly')).toMatchObject([{ username: 'apex', teamsCount: 1 }]);
});
