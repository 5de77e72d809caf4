/*
 * Checks that an operation stops when the user changes while it waits for an answer. The fake back
 * end signs in another user before it answers the first request, so whatever the operation sends
 * after that would go out in the wrong user's session. Requests other than GET are counted, since
 * those would carry the first user's data.
 */
import { expect, test } from 'vitest';
import { accountOperations } from './operations/account-operations';
import { verificationOperations } from './operations/verification-operations';
import { walletOperations } from './operations/wallet-operations';
import { saveGameEntries } from './save-game-entries';
import type { Services } from './services';
import { signIn, testServices } from './test-services';

const address = { countryId: 'GB', line1: '1 Pit Lane', line2: '', city: 'Bath', region: 'Avon', postcode: 'BA1' };
const picture = {
  kind: 'identity',
  type: 'passport',
  side: 'front',
  countryId: 'GB',
  fileName: 'me.png',
  pictureId: '1',
  file: new Blob(),
} as const;
const bank = { accountName: 'Ann', iban: 'X', bicSwift: 'Y' };
const game = { competitionUuid: 'motorsport', seasonUuid: '2026', gameId: '7', leave: [] };
const teams = [1, 2].map((slot) => ({ slot, externalId: `1-${slot}` }));

test.each<[string, (services: Services) => Promise<unknown>, sent: number]>([
  ['an address', (services) => accountOperations.saveAddress(address, services), 0],
  ['a passport', (services) => verificationOperations.uploadDocument(picture, services), 0],
  ['a withdrawal', (services) => walletOperations.withdraw({ amount: 2000, password: 'a', ...bank }, services), 0],
  ['entries', (services) => saveGameEntries({ ...game, enter: teams }, services), 1],
])('of %s, nothing more is sent once another user has signed in', async (_, begin, expected) => {
  const { services, sent } = await testServices(async () => {
    // The condition holds for the first request only, as the user is `rival` from then on.
    if (services.session.userId === 'me') await signIn(services, 'rival');
    return { body: {} };
  });
  // The operation may reject once the user has changed; only what was sent counts here.
  await begin(services).catch(() => undefined);
  expect(sent.filter(({ verb }) => verb !== 'GET')).toHaveLength(expected);
});
