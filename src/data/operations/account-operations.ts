// Changes to the user's account, messages and settings.
import { accountOf } from '../../models/account';
import { type AddressForm, addresses } from '../../models/address';
import { isObject, objectOf } from '../../models/json';
import { type NotificationActivationRow, notificationActivations, subscriptionToJson } from '../../models/notification';
import { settings } from '../../models/setting';
import { now } from '../../shared/clock';
import { AdapterError } from '../../shared/errors';
import { type SubscriptionChange, withChange } from '../../shared/notifications';
import { storeAccount, updateAccount } from '../account-cache';
import { accountCalls, type Details, type PasswordChange } from '../calls/account-calls';
import { gameCalls } from '../calls/game-calls';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import type { SeasonScope } from '../remote';
import { save } from '../save';
import type { Services } from '../services';
import { signedInUser } from '../signed-in-user';
import { operation } from './operation';

interface SubscriptionSave extends SeasonScope, SubscriptionChange {
  id: string;
  isUrgent?: boolean;
}

/** For a save whose answer lacks the changed values. */
const refetchAccount = (services: Services) =>
  load(accountReads.account, null, services, 'neverUseCache').then(() => undefined, services.report);

export const accountOperations = {
  saveDetails: operation(async (details: Details, services) => {
    const reply = await services.account.call(accountCalls.saveDetails(signedInUser(services), details));
    if (!isObject(objectOf(objectOf(reply).data).attributes)) return refetchAccount(services); // the answer may lack the account
    if (accountOf(reply).id === services.session.userId) await storeAccount(services, reply);
  }),
  saveAddress: operation(async (address: AddressForm, services) => {
    const accountId = signedInUser(services);
    // There may be an address already: the answer to an earlier attempt was lost, or it was saved elsewhere.
    const [savedAddress] = address.id
      ? [address]
      : await load(accountReads.accountAddress, null, services, 'neverUseCache');
    const addressWithId = { ...address, id: savedAddress?.id || undefined };
    const saved = await services.account.call(
      accountCalls.saveAddress(addressWithId, signedInUser(services, accountId)),
    );
    if (services.session.userId !== accountId) return;
    if (!saved.id) return refetchAccount(services);
    await services.database.transaction((write) => write.put(addresses, saved));
    await updateAccount(services, accountId, () => ({ addressId: saved.id }));
  }),
  changePassword: operation(async (change: PasswordChange, { account }) => {
    const send = (currentPassword: string) => account.call(accountCalls.changePassword({ ...change, currentPassword }));
    await send(change.currentPassword).catch(async (error) => {
      // If the answer to an earlier attempt was lost, the old password is refused, and the new one is already accepted.
      await send(change.newPassword).catch(() => {
        throw error;
      });
    });
  }),

  setNotificationActivation: operation(async (activation: NotificationActivationRow, services) => {
    const userId = signedInUser(services);
    await services.account.call(accountCalls.setNotificationActivation(activation));
    await services.database.transaction((write) => {
      if (services.session.userId === userId) write.put(notificationActivations, activation);
    });
  }),
  /**
   * Changes only the given values. The request sends the whole subscription, which another device may have changed, so it is refetched
   * first. Only with `isUrgent`, when the page is hidden, there may be no time for that.
   */
  saveNotificationSubscription: operation(
    async ({ id, competitionUuid, seasonUuid, isUrgent, ...change }: SubscriptionSave, services) => {
      const season = { competitionUuid, seasonUuid };
      const find = async (strategy: 'localDataOnly' | 'neverUseCache') =>
        (await load(accountReads.notificationSubscriptions, season, services, strategy)).find((one) => one.id === id);
      const subscription = await find(isUrgent ? 'localDataOnly' : 'neverUseCache');
      if (!subscription) throw new AdapterError(404, 'Not found');
      const body = subscriptionToJson(withChange(subscription, change));
      const hasChange = async (strategy: 'localDataOnly' | 'neverUseCache') => {
        const stored = await find(strategy);
        return stored !== undefined && JSON.stringify(withChange(stored, change)) === JSON.stringify(stored);
      };
      try {
        await save(services, gameCalls.saveNotificationSubscription({ ...season, id, body }));
      } catch (error) {
        // Only the answer may have been lost.
        if (await hasChange('neverUseCache').catch(() => false)) return;
        throw error;
      }
      // The answer may lack the accepted change.
      if (!(await hasChange('localDataOnly'))) await find('neverUseCache').catch(services.report);
    },
  ),

  /** Stores a setting on this device, and sends all settings to the back end a little later. */
  saveSetting: operation(async ({ key, value, ...season }: SeasonScope & { key: string; value: string }, services) => {
    const updatedAt = new Date(now());
    const userId = signedInUser(services);
    const setting = { id: key, value, userId, updatedAt };
    await services.database.transaction((write) => write.put(settings, setting));
    services.settingsUpload.schedule({ ...season, userId, at: updatedAt });
  }),
};
