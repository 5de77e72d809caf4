/*
 * Runs favourite changes against a fake back end that refuses some or all of them, then reads the
 * local database to see what was kept. Both tests first store the row that the operation is to
 * change.
 */
import { expect, test } from 'vitest';
import { favouritePlayers } from '../../models/favourite';
import { users } from '../../models/user';
import { favouriteReads } from '../reads/favourite-reads';
import { load } from '../reads/read';
import { userReads } from '../reads/user-reads';
import { testServices } from '../test-services';
import { userOperations } from './user-operations';

test('of several competitions that are starred at once, the accepted ones are kept', async () => {
  const { services } = await testServices(async ({ path }) => {
    // The delay lets the four changes overlap, so each has to build on what the others stored.
    await new Promise((done) => setTimeout(done, 10));
    return path.includes('refused') ? { status: 422, body: {} } : { body: {} };
  });
  const ann = { id: 'me', externalId: '1', firstName: 'Ann', lastName: 'Lee', favouriteCompetitions: ['old'] };
  await services.database.transaction((write) => write.put(users, ann));
  const mark = (uuid: string, isFavourite = true) => userOperations.markCompetition({ uuid, isFavourite }, services);
  // The refused change rejects, which `allSettled` tolerates, so the test goes on to the stored
  // row.
  await Promise.allSettled([mark('first'), mark('refused'), mark('second'), mark('old', false)]);
  const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
  const [user] = await load(userReads.gameUser, scope, services, 'localDataOnly');
  // Sorted, because the order of the list depends on which answer is handled first.
  expect(user?.favouriteCompetitions.toSorted()).toEqual(['first', 'second']);
});

test('a player can be unfollowed even if another device has done so before', async () => {
  const { services } = await testServices(async () => ({ status: 404, body: { error: 'Not Found' } }));
  const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };
  const followed = { ...season, id: '5', playerId: '5', userId: 'me' };
  await services.database.transaction((write) => write.put(favouritePlayers, followed));
  // The 404 must not reject here, and the row must still go.
  await userOperations.unfollowPlayer({ ...season, id: '5' }, services);
  expect(await load(favouriteReads.favouritePlayers, season, services, 'localDataOnly')).toEqual([]);
});
