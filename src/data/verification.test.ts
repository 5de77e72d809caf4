// Getting verified against the sandbox, over HTTP as the app does, also with lost answers.
import { afterEach, beforeEach, expect, test } from 'vitest';
import { Sandbox } from '../../sandbox/client';
import { startApp } from '../../sandbox/test-app';
import { AdapterError, failureCodes } from '../shared/errors';
import { accountOperations } from './operations/account-operations';
import { verificationOperations } from './operations/verification-operations';
import { accountReads } from './reads/account-reads';
import { load } from './reads/read';
import type { Services } from './services';

let sandbox: Sandbox;
let services: Services;

// Every test has a fresh sandbox and app. The session's account token belongs to the user "u2",
// whose account is loaded into the cache here, because the tests later read it with
// "localDataOnly".
beforeEach(async () => {
  sandbox = await Sandbox.start();
  services = await startApp(sandbox.url, 'rival-token');
  sandbox.world.accountService.tokens.set('account-token', 'u2');
  await services.session.update({ externalHeaderToken: 'account-token' });
  await load(accountReads.account, null, services, 'neverUseCache');
});
afterEach(() => sandbox.stop());

/**
 * Not reset between tests, so each call of `picture` makes a picture with an id of its own.
 * Sending the same object twice repeats the id, which is how the tests tell a retry from a new
 * picture.
 */
let pictureCount = 0;
const documentTypes = { selfie: 'selfie', identity: 'passport', address: 'utility_bill' } as const;
const picture = (kind: keyof typeof documentTypes, type = 'image/png', text = 'picture') => ({
  kind,
  type: documentTypes[kind],
  side: 'front' as const,
  countryId: 'ES',
  fileName: 'me.png',
  pictureId: String(++pictureCount),
  file: new Blob([text], { type }),
});
const send = (upload: ReturnType<typeof picture>) => verificationOperations.uploadDocument(upload, services);
const storedDocuments = () => load(accountReads.accountDocuments, null, services, 'localDataOnly');
/**
 * The HTTP methods of the uploads in the order of the sandbox's list: POST for a document that the
 * service doesn't have yet, PUT for one that is replaced.
 */
const uploads = async () => {
  const all = await sandbox.requests();
  return all.filter(({ path }) => path.includes('/verification_documents')).map(({ method }) => method);
};
const noAnswer = { code: failureCodes.noAnswer };

test('each side of a document is stored once, and a new picture takes its place', async () => {
  await expect(send(picture('selfie', 'text/plain'))).rejects.toMatchObject({ code: -998992 });
  await send(picture('selfie'));
  const [first] = await storedDocuments();
  await send(picture('selfie'));
  const [second, ...rest] = await storedDocuments();
  expect(rest).toEqual([]);
  expect(second?.url).not.toBe(first?.url);
  // Three sends, three requests: the text file is the first POST, so it was refused after it had
  // been sent. It left nothing to replace, hence the second POST.
  expect(await uploads()).toEqual(['POST', 'POST', 'PUT']);
});

test('a picture whose answer was lost is not sent again, but another one is', async () => {
  // The sandbox carries out the request but drops the connection instead of answering, once.
  const lostAnswer = { path: '/verification_documents', drop: true, isAccepted: true, times: 1 };
  await sandbox.fail(lostAnswer);
  // Resolves in spite of the lost answer, and the single POST below shows that the picture wasn't
  // uploaded again to achieve that.
  await send(picture('identity'));
  expect(await uploads()).toEqual(['POST']);

  // The connection also fails when the service is asked whether it has the picture.
  const selfie = picture('selfie');
  // Holding the upload leaves time to break the following requests as well. The second fault is
  // set once the list shows that the upload has arrived.
  await sandbox.fail({ ...lostAnswer, isHeld: true });
  const sending = send(selfie);
  await expect.poll(uploads).toHaveLength(2);
  await sandbox.fail({ path: '/accounts/', drop: true });
  await sandbox.release();
  await expect(sending).rejects.toMatchObject(noAnswer);
  // The retry can't find out either whether the picture has arrived, so it fails in the same way
  // instead of risking a second upload.
  await expect(send(selfie)).rejects.toMatchObject(noAnswer);
  await sandbox.clearFaults();
  await send(selfie);
  // One POST for the identity document and one for the selfie: none of the repeated sends has
  // added another.
  expect(await uploads()).toEqual(['POST', 'POST']);
  // A new picture of the same kind has another id, so it is uploaded, as a replacement.
  await send(picture('selfie'));
  expect(await uploads()).toEqual(['POST', 'POST', 'PUT']);
  expect(await storedDocuments()).toHaveLength(2);
});

test('the documents are submitted once, and each result renews the session once', async () => {
  const check = () => verificationOperations.checkVerification(null, services);
  const status = async () => (await load(accountReads.account, null, services, 'localDataOnly'))[0]?.status.current;
  const renewals = async () =>
    (await sandbox.requests()).filter(({ path }) => path.endsWith('/sessions/refresh')).length;
  // This is the sandbox's own record, not a copy from the app. Setting its `verification` below
  // plays the part of the service reaching a decision.
  const [account] = sandbox.world.accountService.accounts.filter(({ id }) => id === 'u2');
  if (!account) throw new Error('The sandbox has no rival');

  // A plain refusal leaves the status alone, whereas the lost answer further down still ends in
  // "submitted", because the service did accept that request.
  await sandbox.fail({ path: '/verifications', method: 'POST', status: 500, times: 1 });
  await expect(verificationOperations.submitVerification(null, services)).rejects.toBeInstanceOf(AdapterError);
  expect(await status()).toBe('unverified');
  await sandbox.fail({ path: '/verifications', method: 'POST', drop: true, isAccepted: true, times: 1 });
  await verificationOperations.submitVerification(null, services);
  expect(await status()).toBe('submitted');
  account.verification = 'unverified'; // the service is late
  await check();
  // An outdated "unverified" must not undo the submission on the user's screen, nor count as a
  // result that renews the session.
  expect([await status(), await renewals()]).toEqual(['submitted', 0]);

  account.verification = 'rejected';
  await check();
  // The second check finds the same result again and must not renew the session once more. The
  // counts are totals: 1 after the rejection, 2 after the verification.
  await check();
  expect([await status(), await renewals()]).toEqual(['rejected', 1]);
  account.verification = 'verified';
  await check();
  await check();
  expect([await status(), await renewals()]).toEqual(['verified', 2]);
});

test('a refused name or address has an error at its field, and a lost answer creates no second address', async () => {
  // Born in 2020, the user is under 18 until 2038, so the date is refused until then. The error is
  // expected under the app's field name, `bornAt`.
  const details = { firstName: 'Riva', lastName: 'Rival', bornAt: '2020-01-01' };
  await expect(accountOperations.saveDetails(details, services)).rejects.toMatchObject({
    errors: { bornAt: ['must be at least 18 years ago'] },
  });
  const address = { countryId: 'ES', line1: '', line2: '2', city: 'Valmora', region: 'Sur', postcode: '1' };
  await expect(accountOperations.saveAddress(address, services)).rejects.toMatchObject({
    errors: { line1: ["can't be blank"] },
  });
  await sandbox.fail({ path: '/addresses', drop: true, isAccepted: true, times: 1 });
  const filled = { ...address, line1: 'Calle 1' };
  // Unlike a picture, an address whose answer was lost is reported as unanswered, although the
  // service has stored it. Saving it again has to cope with that.
  await expect(accountOperations.saveAddress(filled, services)).rejects.toMatchObject(noAnswer);
  await accountOperations.saveAddress(filled, services);
  const requests = await sandbox.requests();
  const sent = requests.filter(({ path }) => path.includes('/addresses')).map(({ method }) => method);
  // The first POST is the one with the blank line, the second the one with the lost answer. The
  // repeated save is a PUT, so it changes the stored address instead of adding another.
  expect(sent).toEqual(['POST', 'POST', 'PUT']);
});
