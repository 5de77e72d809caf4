// Sends every request that the app has. If one breaks the back ends' contract, `sandbox.stop` throws.
import { afterAll, beforeAll, expect, test } from 'vitest';
import {
  loadLaterOperations,
  type OperationArgs,
  type OperationName,
  type OperationResult,
  operations,
} from '../src/data/operations';
import { type ReadArgs, type ReadName, type ReadRow, reads } from '../src/data/reads';
import { load, type StoreRead } from '../src/data/reads/read';
import type { Services } from '../src/data/services';
import { OVERALL } from '../src/shared/rosters';
import { Sandbox } from './client';
import { PASSWORD } from './seed/accounts';
import { startApp } from './test-app';

/**
 * These argument sets are spread into nearly every call below, so changing one id here moves all
 * tests to another season, period or day.
 */
const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const entrant = { gameId: '1', userId: 'u2', userExternalId: '2', slot: 1, teamName: 'Riva Racing' };
const period = { ...season, gamePeriodId: '6' };
const day = { ...season, gamePeriodId: '601' };
const wholeSeason = { ...season, gamePeriodId: OVERALL };

/** The arguments with which screens use each read, for all forms of its requests. */
const argsOfReads: { [Name in ReadName]?: readonly ReadArgs<Name>[] } = {
  countries: [null],
  account: [null],
  accountAddress: [null],
  accountDocuments: [null],
  notificationActivations: [null],
  devices: [null],
  notificationPermissions: [null],
  notificationSubscriptions: [season],
  settings: [season],
  gamePeriods: [season, { ...season, parentIds: ['5', '6'] }],
  fixtures: [period, day],
  circuit: [period],
  gamePeriodStats: [season, period],
  standings: [season],
  pickedPlayers: [{ ...period, type: 'team' }],
  competitions: [null],
  season: [season],
  lobbyGames: [season, { ...season, type: 'contest' }],
  lobbySection: [
    { ...season, section: 'featured', type: 'league', status: 'upcoming' },
    { ...season, section: 'teams', type: 'league', status: 'started' },
  ],
  foundGames: [
    { ...season, status: 'upcoming', search: 'cup', sortField: 'startDate', sortDirection: 'asc' },
    {
      ...season,
      status: 'finished',
      type: 'contest',
      attributes: ['prized', 'multiplayer'],
      entryKinds: ['single', 'triple'],
      slateTypes: ['daily', 'weekly'],
      categories: ['teams'],
      gamePeriodIds: ['601', '602'],
      fromPeriod: { id: '6', order: 6 },
      toPeriod: { id: '7', order: 7 },
      onlyInPlay: true,
    },
    { ...season, status: 'started', type: 'league', categories: ['teams', 'countries'] },
  ],
  enteredGames: [season],
  ownGames: [season, { ...season, slot: 1 }],
  leaderboard: [
    { ...wholeSeason, gameId: '1' },
    { ...period, gameId: '1', search: 'Riva' },
  ],
  leaderboardRankings: [{ ...period, gameId: '1' }],
  entrantHistory: [{ ...season, entrant }],
  entrantSummary: [{ ...season, entrant }],
  game: [{ ...season, uid: '1' }],
  gameEntries: [season],
  gameImages: [season],
  teams: [season],
  pitchPositions: [season],
  playersList: [{ ...season, sort: { field: 'price', direction: 'desc' } }],
  racingPlayers: [season],
  pickablePlayers: [{ ...season, playerIds: ['1'] }],
  playerEvents: [
    { ...season, playerId: '1' },
    { ...season, playerId: '1', pastSeason: '2025' },
  ],
  rosterEvents: [{ ...period, rosterId: 'motorsport:2026:110006', externalId: '110006' }],
  slotEvents: [{ ...season, slot: 1, type: 'team' }],
  rosters: [
    { ...period, type: 'team' },
    { ...day, type: 'lineup' },
  ],
  roster: [{ ...period, type: 'team', slot: 1 }],
  entrantRoster: [{ ...season, ...entrant, type: 'team', gamePeriodId: '5' }],
  liveScores: [period, { ...season, gamePeriodId: '7' }],
  rosterSummaries: [season],
  boosters: [{ ...season, slot: 1 }],
  activities: [{ ...period, ...entrant }],
  gamePeriodSummaries: [
    { ...period, category: 'gameplay' },
    { ...wholeSeason, category: 'leaderboards' },
  ],
  gameUser: [season],
  favouriteTeam: [season],
  favouritePlayers: [season],
};

const driver = { email: 'Driver@example.com', password: PASSWORD };
let sandbox: Sandbox;
let services: Services;
// The order counts: the app needs the sandbox's URL, and the later operations are loaded before
// the first one is called. Signing in goes through `operate`, so it counts as sent as well.
beforeAll(async () => {
  sandbox = await Sandbox.start();
  services = await startApp(sandbox.url);
  await loadLaterOperations();
  await operate('signIn', driver);
});
// A request that broke the contract can thus show up as a failure of this hook, after the tests,
// instead of in the test that sent it.
afterAll(() => sandbox.stop());

/**
 * All tests add to this set, and the last one compares it with the full list of operations. That
 * test therefore fails when it runs alone.
 */
const sentOperations = new Set<string>();
/**
 * Notes the name before the call, so an operation that rejects counts as sent too. The cast is
 * needed because TypeScript can't match generic arguments with the union of all operations'
 * signatures.
 */
const operate = async <Name extends OperationName>(name: Name, args: OperationArgs<Name>) => {
  sentOperations.add(name);
  return (operations[name] as (args: unknown, services: Services) => Promise<OperationResult<Name>>)(args, services);
};

/**
 * Loads a read and returns its first row that fits, or simply the first row without a condition.
 * It throws when there is none, so callers can pass the row straight on to an operation.
 */
async function find<Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name>,
  isWanted: (row: ReadRow<Name>) => boolean = () => true,
): Promise<ReadRow<Name>> {
  const read = reads[name] as unknown as StoreRead<ReadArgs<Name>, ReadRow<Name>>;
  // The tests look for rows that they have just changed, so a cached list wouldn't do here.
  const row = (await load(read, args, services, 'neverUseCache')).find(isWanted);
  if (row === undefined) throw new Error(`No such row in ${name}`);
  return row;
}

/**
 * Sends the requests of each read, one after the other, and ignores the rows: only the requests
 * matter here. Reads without a `fetch` are skipped. A read that has one but no entry in
 * `argsOfReads` fails the check at the end, so a new read needs an entry there.
 */
async function fetchAll() {
  const readsWithoutArgs: string[] = [];
  for (const [name, read] of Object.entries(reads)) {
    const { fetch } = read as unknown as StoreRead<unknown, unknown>;
    // A read without arguments is listed as `[null]`, which has length 1, so it is fetched once
    // with `null`. Only a missing or empty list counts as forgotten.
    const argsList = argsOfReads[name as ReadName] ?? [];
    if (fetch && !argsList.length) readsWithoutArgs.push(name);
    for (const args of argsList) await fetch?.(args, services);
  }
  // Comparing with an empty list, instead of checking a length, makes the failure print the names
  // of the forgotten reads.
  expect(readsWithoutArgs).toEqual([]);
}

test('all reads send valid requests', fetchAll);

test('changes of teams, favourites and settings send valid requests', async () => {
  const saved = await find('roster', { ...period, type: 'team', slot: 1 });
  // Without its two ids the copy is a team that was never saved, which the save into slot 3 below
  // needs.
  const { id: _, externalId: __, ...newTeam } = saved;
  const cheapest = { ...season, sort: { field: 'price', direction: 'asc' } } as const;
  // A player who is already in the team can't come in a second time, so the newcomer must differ
  // from all picks.
  const isFree = ({ id }: { id: string }) => saved.pickedPlayers.every(({ playerId }) => playerId !== id);
  // The list is sorted by rising price, so the first match is the cheapest one, which strains the
  // budget least.
  const newPlayer = await find('playersList', cheapest, (one) => one.positionId === '1' && isFree(one));
  // The draft keeps `turboPlayerId` from the saved team, so that player has to stay; otherwise the
  // turbo would belong to someone outside the team.
  const replacedPick = saved.pickedPlayers.find(({ playerId }) => playerId !== saved.turboPlayerId);
  const pickedPlayers = saved.pickedPlayers.map((pick) =>
    pick === replacedPick ? { ...pick, playerId: newPlayer.id } : pick,
  );
  const substitutions = [{ playerInId: newPlayer.id, playerOutId: replacedPick?.playerId ?? '' }];
  // The three saves differ in form: a swapped player with its substitution, a mere change of name,
  // and a new team with a captcha.
  await operate('saveRoster', { ...season, draft: { ...saved, pickedPlayers }, saved, substitutions });
  await operate('saveRoster', { ...season, draft: { ...saved, name: 'Fresh Paint' }, saved });
  const captcha = { token: 'a person', action: 'save_team' } as const;
  await operate('saveRoster', { ...season, draft: { ...newTeam, slot: 3 }, captcha });
  await operate('renameRoster', { ...season, roster: saved, name: 'Old Paint' });
  // The save above left the name "Fresh Paint", so "Old Paint" can only come from the renaming.
  expect(await operate('latestRoster', { ...period, type: 'team', slot: 1 })).toMatchObject({ name: 'Old Paint' });
  const emptyTeam = { ...period, type: 'team', slot: 1, budget: 5050 } as const;
  // Covers both cases: one player is picked already, or none.
  await operate('autopick', { ...emptyTeam, positions: ['dr', 'cr'], picked: ['1'] });
  await operate('autopick', { ...emptyTeam, positions: ['dr'], picked: [] });
  await operate('refreshCharts', { ...season, playerIds: ['1', '2'] });

  await operate('followPlayer', { ...season, playerId: '5' });
  // `find` throws if there are no favourites, so following player 5 has to come first.
  await operate('unfollowPlayer', { ...season, ...(await find('favouritePlayers', season)) });
  await operate('saveFavouriteTeam', { ...season, teamId: '3' });
  await operate('saveFavouriteTeam', { ...season, competitionUuid: 'zud', teamId: '3' }); // the first one in that competition
  await operate('optInToTeam', await find('teams', season));
  await operate('saveGameUser', { ...season, user: await find('gameUser', season) });
  for (const isFavourite of [true, false]) await operate('markCompetition', { uuid: 'zud', isFavourite });
  await operate('saveSetting', { ...season, key: 'modal:tour', value: 'true' });
  // Waits for the upload of settings, so that its request belongs to this test and isn't left for
  // later.
  await services.settingsUpload.flush();
});

test('changes of games and entries send valid requests', async () => {
  // The base of all games in this test, running from period 7 to 9. The variants below override
  // only what makes their requests differ.
  const league = {
    type: 'league',
    format: 'fantasy',
    name: 'Garage Friends',
    isPublic: true,
    isOneOnOne: false,
    entriesLimit: 2,
    rostersLimit: null,
    startGamePeriodId: '7',
    endGamePeriodId: '9',
    gamePeriodIds: [],
    hasCustomLength: false,
    avatarId: '1',
    coverId: null,
    customAvatarUrl: null,
    customCoverUrl: null,
  } as const;
  // Names its periods one by one, here 7 and 9 without 8, where the base gives only a start and an
  // end.
  const periodsLeague = { ...league, name: 'Pit Friends', hasCustomLength: true, gamePeriodIds: ['7', '9'] };
  const contest = {
    ...league,
    type: 'contest',
    name: 'Day Friends',
    startGamePeriodId: '701',
    rostersLimit: 5,
  } as const;
  const firstAttempt = { since: Date.now(), others: [], names: [] };
  const rosters = [{ externalId: '110006', slot: 1 }];
  const { id: gameId } = await operate('createGame', {
    ...season,
    game: league,
    rosters,
    earlierAttempts: firstAttempt,
  });
  // Plays a repeated attempt: the name of the game about to be created is already among the
  // earlier ones.
  const secondAttempt = { ...firstAttempt, names: ['Pit Friends'] };
  const secondGame = await operate('createGame', {
    ...season,
    game: periodsLeague,
    rosters: [],
    earlierAttempts: secondAttempt,
  });
  await operate('createGame', { ...season, game: contest, rosters: [], earlierAttempts: firstAttempt });
  await operate('saveGame', { ...season, gameId, changes: { ...league, name: 'Box Friends' } });
  const file = new File(['a picture'], 'me.png', { type: 'image/png' });
  for (const kind of ['avatar', 'cover'] as const) await operate('uploadGameImage', { ...season, gameId, kind, file });
  // Enters slot 2 and leaves slot 1 in a single save. Slot 1 is there to leave because the game
  // was created with its team, and slot 2 keeps the game from being empty when its rankings are
  // read below.
  await operate('saveGameEntries', { ...season, gameId, enter: [{ externalId: '120006', slot: 2 }], leave: [1] });
  await operate('findGameByCode', { ...season, code: 'GRID1' });
  // Deletes the second game, not the first, which is still needed after the clock has moved.
  await operate('deleteGame', { ...season, gameId: secondGame.id });

  // The league starts in period 7, so it has the status "started" from here on, as the check below
  // confirms. The clock stays there for the tests that follow, which is why their order matters.
  await sandbox.setClockAfterLock(25, 7);
  await operate('signIn', driver);
  expect(await find('game', { ...season, uid: gameId })).toMatchObject({ status: 'started' });
  // The same operation as before the start, now for a game that is already running.
  await operate('saveGame', { ...season, gameId, changes: { ...league, name: 'Late Friends' } });
  // The inner `find` supplies a real entrant of this game, and would throw if nobody had entered.
  await find('entrantSummary', { ...season, entrant: await find('leaderboardRankings', { ...wholeSeason, gameId }) });
});

// Relies on the test above, which moved the clock and left its games behind; the same reads now
// meet a season in play.
test('all reads send valid requests while points are scored', fetchAll);

test('changes of the account and the wallet send valid requests', async () => {
  const phone = { name: 'Phone', platform: 'web', fcmToken: 'a', apnsToken: null, canReceiveNotifications: true };
  // The first call registers the phone, and the second meets a token that is already known.
  for (const _ of ['new', 'known']) await operate('registerDevice', phone);
  // Picks the phone by its token, since the account may have other devices.
  const device = await find('devices', null, ({ fcmToken }) => fcmToken === 'a');
  await operate('saveDevice', { ...device, canReceiveNotifications: false });
  await operate('deleteDevice', device);
  await operate('setNotificationActivation', await find('notificationActivations', null));
  const { id } = await find('notificationSubscriptions', season);
  await operate('saveNotificationSubscription', { ...season, id, limitPerDay: 3, data: { threshold_1: 50 } });

  await operate('saveAddress', await find('accountAddress', null));
  await operate('saveDetails', { firstName: 'Dana', lastName: 'Driver', bornAt: '1990-05-31' });
  const newPasswords = { newPassword: PASSWORD, newPasswordConfirmation: PASSWORD };
  // The new password equals the old one, so `PASSWORD` still works for the withdrawal below.
  await operate('changePassword', { ...newPasswords, currentPassword: PASSWORD });
  const file = new File(['a picture'], 'me.png', { type: 'image/png' });
  const selfie = { kind: 'selfie', type: 'selfie', side: 'front', countryId: 'GB', fileName: 'me.png', file } as const;
  for (const pictureId of ['1', '2']) await operate('uploadDocument', { ...selfie, pictureId });
  for (const name of ['submitVerification', 'checkVerification', 'accountStatus'] as const) await operate(name, null);

  await operate('transactions', { pages: 2 });
  const bank = { password: PASSWORD, accountName: 'Dana Driver', iban: 'X', bicSwift: 'Y' };
  await operate('withdraw', { ...bank, amount: 2050 });
  // The newest mail is expected at index 0. Its code is what follows the first ": ", so a text
  // like "Code: 123" gives "123".
  const [mail] = sandbox.world.accountService.mails;
  await operate('verifyWithdrawal', { code: mail?.text.split(': ')[1] ?? '' });
});

test('signing up, in and out and closing an account send valid requests', async () => {
  // A function and not a value, because each step that sends a mail brings a new token. It takes
  // the last part of the link's path: ".../verify/abc" gives "abc".
  const tokenInMail = () => sandbox.world.accountService.mails[0]?.link?.split('/').at(-1) ?? '';
  for (const account of sandbox.world.accountService.accounts)
    if (account.email === driver.email.toLowerCase()) account.email = driver.email; // some addresses were stored as they were typed
  await operate('renewSession', null);
  // One day ahead by the sandbox's clock, which an earlier test has moved away from the machine's.
  await operate('suspendAccount', { until: new Date(sandbox.world.now + 86_400_000) });
  const ann = { email: 'Ann@example.com', password: PASSWORD };
  await operate('signUp', { ...ann, firstName: 'Ann', lastName: 'Lee', bornAt: '1990-05-31' });
  await operate('resendVerificationEmail', { ...ann, captchaToken: 'a person' });
  await operate('verifyEmail', { token: tokenInMail() });
  // Resetting a password is for people who aren't signed in, so Ann signs out first.
  await operate('signOut', {});
  await operate('requestPasswordReset', ann);
  await operate('resetPassword', { token: tokenInMail(), password: PASSWORD, passwordConfirmation: PASSWORD });
  // The other form of signing in, with a token instead of an address and a password.
  await operate('signIn', { jwt: 'operator-u2' });
  await operate('saveAddress', {
    countryId: 'ES',
    line1: 'Calle 1',
    line2: null,
    city: 'A',
    region: 'B',
    postcode: '1',
  });
  // Comes after all other operations, since they need an open account.
  await operate('closeAccount', null);
  const unsent = Object.keys(operations).filter((name) => !sentOperations.has(name));
  // The list must match exactly: a new operation that no test sends fails here, and so does one of
  // these three once a test uses it. Sorting makes the order of the keys irrelevant.
  expect(unsent.sort()).toEqual(['endSession', 'isStoragePersistent', 'prepareOperations']); // these send no request
});
