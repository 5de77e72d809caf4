// What users change of their account, and what they ask of it that the cache doesn't keep.
import { accountOf } from '../../models/account';
import { type AddressForm, addresses } from '../../models/address';
import { documents } from '../../models/document';
import {
  type NotificationActivationRow,
  notificationActivations,
  type SubscriptionForm,
  subscriptionToJson,
} from '../../models/notification';
import { settings } from '../../models/setting';
import { now } from '../../shared/clock';
import { signedInUser, storeAccount, updateAccount } from '../account-cache';
import {
  accountCalls,
  type Details,
  type DocumentUpload,
  type PasswordChange,
  type Withdrawal,
} from '../calls/account-calls';
import { gameCalls } from '../calls/game-calls';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import type { SeasonScope } from '../remote';
import { save } from '../save';
import { operation } from './operation';
import { renewSession } from './session-operations';

export const accountOperations = {
  saveDetails: operation(async (details: Details, services) => {
    const reply = await services.account.call(accountCalls.saveDetails(signedInUser(services), details));
    if (accountOf(reply).id === services.session.userId) await storeAccount(services, reply);
  }),
  saveAddress: operation(async (address: AddressForm, services) => {
    const accountId = signedInUser(services);
    const saved = await services.account.call(accountCalls.saveAddress(address, accountId));
    await services.database.transaction((write) => write.put(addresses, saved));
    await updateAccount(services, accountId, () => ({ addressId: saved.id }));
  }),
  changePassword: operation((change: PasswordChange, { account }) => account.call(accountCalls.changePassword(change))),
  /** The page signs out after it; the session remembers why nobody can sign in any more. */
  closeAccount: operation(async (_: null, { account, session }) => {
    await account.call(accountCalls.closeAccount());
    await session.update({ isClosed: true });
  }),
  suspendAccount: operation(async ({ until }: { until: Date }, { account, session }) => {
    await account.call(accountCalls.suspendAccount(until));
    await session.update({ isSuspended: true, suspendedAt: new Date(now()), suspendedUntil: until });
  }),

  uploadDocument: operation(async (upload: DocumentUpload, services) => {
    const saved = await services.account.call(accountCalls.uploadDocument(upload, signedInUser(services)));
    await services.database.transaction((write) => write.put(documents, saved));
    return saved;
  }),
  /** Hands in what was uploaded. */
  submitVerification: operation(async (_: null, services) => {
    const id = signedInUser(services);
    await services.account.call(accountCalls.submitVerification());
    await updateAccount(services, id, ({ status }) => ({ status: { ...status, current: 'submitted' } }));
  }),
  /** How far the checks are; an answer serves five minutes. */
  checkVerification: operation(async (_: null, services) => {
    const id = signedInUser(services);
    const status = await services.account.call(accountCalls.verificationStatuses());
    await updateAccount(services, id, () => ({ status }));
    return status;
  }),

  /** How far the account is by its own record, asked anew. Without an answer, the last one counts. */
  accountStatus: operation(async (_: null, services) => {
    const ask = (strategy: 'neverUseCache' | 'localDataOnly') => load(accountReads.account, null, services, strategy);
    const [account] = await ask('neverUseCache').catch(() => ask('localDataOnly'));
    const status = account?.status.current ?? 'unverified';
    const [user] = await load(accountReads.accountUser, null, services, 'localDataOnly');
    // The tokens of who has been verified since still tell of the time before.
    if (status === 'verified' && user?.status !== status) await renewSession(services).catch(services.report);
    return status;
  }),

  transactions: operation(({ page }: { page: number }, { account }) => account.call(accountCalls.transactions(page))),
  withdraw: operation((withdrawal: Withdrawal, { account }) => account.call(accountCalls.withdraw(withdrawal))),
  /** The code comes by mail. */
  verifyWithdrawal: operation(({ code }: { code: string }, { account }) =>
    account.call(accountCalls.verifyWithdrawal(code)),
  ),

  notificationPermissions: operation((_: null, { account }) => account.call(accountCalls.notificationPermissions())),
  setNotificationActivation: operation(async (activation: NotificationActivationRow, { account, database }) => {
    await account.call(accountCalls.setNotificationActivation(activation));
    await database.transaction((write) => write.put(notificationActivations, activation));
  }),
  saveNotificationSubscription: operation(
    ({ id, competitionUuid, seasonUuid, ...form }: SubscriptionForm & SeasonScope & { id?: string }, services) =>
      save(
        services,
        gameCalls.saveNotificationSubscription({ id, competitionUuid, seasonUuid, body: subscriptionToJson(form) }),
      ),
  ),

  /** Keeps a setting on this device, and sends all of them to the back end a little later. */
  saveSetting: operation(async ({ key, value }: { key: string; value: string }, services) => {
    const updatedAt = new Date(now());
    const setting = { id: key, value, userId: signedInUser(services), updatedAt };
    await services.database.transaction((write) => write.put(settings, setting));
    services.settingsUpload.changed(updatedAt);
  }),
};
