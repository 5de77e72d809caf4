// Proving who one is: the papers that the account service wants, and how far its checks are.
import { and, eq } from 'drizzle-orm';
import type { NewRow } from '../../database/table';
import { type DocumentRow, documents } from '../../models/document';
import { isUnanswered } from '../../shared/errors';
import { updateAccount } from '../account-cache';
import { accountCalls, type DocumentUpload } from '../calls/account-calls';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import type { Services } from '../services';
import { signedInUser } from '../signed-in-user';
import { operation } from './operation';
import { renewSession } from './session-operations';

/** The picture whose answer was lost, and what the service had in its place before: anything else there is that picture. */
let unconfirmedUpload: { pictureId: string; before: string | undefined } | undefined;

const versionOf = (document: DocumentRow | undefined) => document && `${document.id} ${document.updatedAt.getTime()}`;

/** What the service has of a paper by now, perhaps from another tab or phone. */
async function storedDocument({ kind, side }: DocumentUpload, services: Services) {
  const all = await load(accountReads.accountDocuments, null, services, 'neverUseCache');
  return all.find((document) => document.kind === kind && document.side === side);
}

/** Each side of a paper is kept once. */
const replaceDocument = ({ database, session }: Services, saved: NewRow<typeof documents>) =>
  database.transaction((write) => {
    if (session.userId !== saved.accountId) return;
    const { accountId, kind, side } = documents;
    write.clear(documents, and(eq(accountId, saved.accountId), eq(kind, saved.kind), eq(side, saved.side)));
    write.put(documents, saved);
  });

const submittedStatuses = new Set(['submitted', 'is_verifying', 'verified']);

/** The tokens of who has been verified since still tell of the time before. */
async function renewIfVerified(services: Services, status: string | null) {
  if (status !== 'verified') return;
  const [user] = await load(accountReads.accountUser, null, services, 'localDataOnly');
  if (user?.status !== status || services.session.info.needsVerification)
    await renewSession(services).catch(services.report);
}

export const verificationOperations = {
  /** Nobody has to send a passport twice because an answer got lost: then the service is asked whether it has it. */
  uploadDocument: operation(async (upload: DocumentUpload & { pictureId: string }, services, onProgress) => {
    const accountId = signedInUser(services);
    const known = await storedDocument(upload, services);
    const before = versionOf(known);
    const { pictureId } = upload;
    if (unconfirmedUpload?.pictureId === pictureId && unconfirmedUpload.before !== before) return;
    try {
      const call = accountCalls.uploadDocument(upload, signedInUser(services, accountId), known === undefined);
      await replaceDocument(services, await services.account.call({ ...call, onProgress }));
    } catch (error) {
      if (!isUnanswered(error)) throw error;
      unconfirmedUpload = { pictureId, before };
      const found = await storedDocument(upload, services).catch(() => undefined);
      if (versionOf(found) === before || !found) throw error;
    }
  }),

  /** Hands in what was uploaded. */
  submitVerification: operation(async (_: null, services) => {
    const id = signedInUser(services);
    const { account } = services;
    let current: string | null | undefined = 'submitted';
    try {
      await account.call(accountCalls.submitVerification());
    } catch (error) {
      // The answer to an earlier try may have been lost.
      const status = await account.call(accountCalls.verificationStatuses()).catch(() => undefined);
      current = status?.current;
      if (!current || !submittedStatuses.has(current)) throw error;
    }
    await updateAccount(services, id, ({ status }) => ({ status: { ...status, current } }));
  }),

  /** How far the checks are. Just after the papers were handed in, the service may not know of them yet. */
  checkVerification: operation(async (_: null, services) => {
    const id = signedInUser(services);
    const status = await services.account.call(accountCalls.verificationStatuses());
    const [known] = await load(accountReads.account, null, services, 'localDataOnly');
    const hasChanged = known && status.current !== known.status.current && status.current !== 'unverified';
    if (hasChanged) await updateAccount(services, id, () => ({ status }));
    if (hasChanged && status.current === 'rejected') await renewSession(services).catch(services.report);
    await renewIfVerified(services, status.current);
  }),

  /** How far the account is by its own record, asked anew. Without an answer, the last one counts. */
  accountStatus: operation(async (_: null, services) => {
    const loadAccount = (strategy: 'neverUseCache' | 'localDataOnly') =>
      load(accountReads.account, null, services, strategy);
    const [account] = await loadAccount('neverUseCache').catch(() => loadAccount('localDataOnly'));
    const status = account?.status.current ?? 'unverified';
    await renewIfVerified(services, status);
    return status;
  }),
};
