// Verifying the account: uploading documents, and the status of the checks.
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

/** The last upload without an answer, and the version of the document before it. With any other version, the picture has arrived. */
let unconfirmedUpload: { pictureId: string; earlierVersion: string | undefined } | undefined;

const versionOf = (document: DocumentRow | undefined) => document && `${document.id} ${document.updatedAt.getTime()}`;

/** Refetches a document, which another tab or phone may have uploaded. */
async function storedDocument({ kind, side }: DocumentUpload, services: Services) {
  const all = await load(accountReads.accountDocuments, null, services, 'neverUseCache');
  return all.find((document) => document.kind === kind && document.side === side);
}

/** Each side of a document is stored once. */
const replaceDocument = ({ database, session }: Services, saved: NewRow<typeof documents>) =>
  database.transaction((write) => {
    if (session.userId !== saved.accountId) return;
    const { accountId, kind, side } = documents;
    write.clear(documents, and(eq(accountId, saved.accountId), eq(kind, saved.kind), eq(side, saved.side)));
    write.put(documents, saved);
  });

const submittedStatuses = new Set(['submitted', 'is_verifying', 'verified']);

/** Until they are renewed, the tokens are still those of an unverified user. */
async function renewIfVerified(services: Services, status: string | null) {
  if (status !== 'verified') return;
  const [user] = await load(accountReads.accountUser, null, services, 'localDataOnly');
  if (user?.status !== status || services.session.info.needsVerification)
    await renewSession(services).catch(services.report);
}

export const verificationOperations = {
  /** If the answer is lost, checks whether the service has the picture, so that the user needn't send it twice. */
  uploadDocument: operation(async (upload: DocumentUpload & { pictureId: string }, services, onProgress) => {
    const accountId = signedInUser(services);
    const earlierDocument = await storedDocument(upload, services);
    const earlierVersion = versionOf(earlierDocument);
    const { pictureId } = upload;
    if (unconfirmedUpload?.pictureId === pictureId && unconfirmedUpload.earlierVersion !== earlierVersion) return;
    try {
      const call = accountCalls.uploadDocument(
        upload,
        signedInUser(services, accountId),
        earlierDocument === undefined,
      );
      await replaceDocument(services, await services.account.call({ ...call, onProgress }));
    } catch (error) {
      if (!isUnanswered(error)) throw error;
      unconfirmedUpload = { pictureId, earlierVersion };
      const storedNow = await storedDocument(upload, services).catch(() => undefined);
      if (versionOf(storedNow) === earlierVersion || !storedNow) throw error;
    }
  }),

  /** Submits the uploaded documents. */
  submitVerification: operation(async (_: null, services) => {
    const id = signedInUser(services);
    const { account } = services;
    let current: string | null | undefined = 'submitted';
    try {
      await account.call(accountCalls.submitVerification());
    } catch (error) {
      // The answer to this or an earlier attempt may have been lost.
      const status = await account.call(accountCalls.verificationStatuses()).catch(() => undefined);
      current = status?.current;
      if (!current || !submittedStatuses.has(current)) throw error;
    }
    await updateAccount(services, id, ({ status }) => ({ status: { ...status, current } }));
  }),

  /** Fetches the status of the checks. Just after the documents were submitted, it may still be "unverified", which is ignored. */
  checkVerification: operation(async (_: null, services) => {
    const id = signedInUser(services);
    const status = await services.account.call(accountCalls.verificationStatuses());
    const [account] = await load(accountReads.account, null, services, 'localDataOnly');
    const hasChanged = account && status.current !== account.status.current && status.current !== 'unverified';
    if (hasChanged) await updateAccount(services, id, () => ({ status }));
    if (hasChanged && status.current === 'rejected') await renewSession(services).catch(services.report);
    await renewIfVerified(services, status.current);
  }),

  /** Refetches the account, and resolves to its verification status; to the cached one if that fails. */
  accountStatus: operation(async (_: null, services) => {
    const loadAccount = (strategy: 'neverUseCache' | 'localDataOnly') =>
      load(accountReads.account, null, services, strategy);
    const [account] = await loadAccount('neverUseCache').catch(() => loadAccount('localDataOnly'));
    const status = account?.status.current ?? 'unverified';
    await renewIfVerified(services, status);
    return status;
  }),
};
