// The devices to which the account service sends push messages.
import { eq } from 'drizzle-orm';
import { type DeviceForm, type DeviceRow, devices } from '../../models/device';
import { isNotFound } from '../../shared/errors';
import { accountCalls } from '../calls/account-calls';
import { FcmTokenTakenException } from '../calls/form-errors';
import { findDevice, removeDevice } from '../current-device';
import { tokenHeader } from '../headers';
import { accountReads } from '../reads/account-reads';
import { load } from '../reads/read';
import type { Services } from '../services';
import { signedInUser } from '../signed-in-user';
import { operation } from './operation';

type SavedDevice = Parameters<typeof accountCalls.saveDevice>[0];
type DeviceChange = Pick<DeviceRow, 'id' | 'canReceiveNotifications'>;

async function save(services: Services, device: SavedDevice, isPing = false) {
  const { account, database, session, settings } = services;
  const userId = signedInUser(services);
  const { externalHeaderToken } = session.state;
  const saved = await account.call(accountCalls.saveDevice(device, userId, isPing));
  if (session.userId === userId)
    await database.transaction((write) => {
      const [current] = device.isCurrent ? write.rows(findDevice(userId)) : [];
      if (current) write.put(devices, { ...current, isCurrent: false });
      write.put(devices, saved);
    });
  else if (device.isCurrent && !session.state.isEnded)
    // The user has signed out meanwhile, and gets no more messages here. If a back end has ended the session, they still do.
    await removeDevice(services, { ...saved, userId }, tokenHeader(settings, 'tessary.api', externalHeaderToken));
}

export const deviceOperations = {
  /** Registers this device for push messages, updates its token, or reports that it is still in use. */
  registerDevice: operation(async (form: DeviceForm, services) => {
    const userId = signedInUser(services);
    const [storedDevice] = await services.database.read(findDevice(userId, form.fcmToken));
    const device = { ...form, ...storedDevice, name: form.name, fcmToken: form.fcmToken, isCurrent: true };
    try {
      await save(services, device, storedDevice?.fcmToken === form.fcmToken);
    } catch (error) {
      if (error instanceof FcmTokenTakenException) {
        // The record that has this token is this device, and keeps its setting for messages. If this fails, too, the next start retries it.
        return save(services, { ...form, id: error.device.id, isCurrent: true }, true).catch(() => undefined);
      }
      if (!storedDevice || !isNotFound(error)) throw error;
      // The service no longer has the device, for example after a long silence.
      await services.database.transaction((write) =>
        write.delete(devices, { userId }, eq(devices.id, storedDevice.id)),
      );
      await save(services, { ...device, id: undefined });
    }
  }),
  /** The request sends the whole device, whose push token may have changed: refetch it first. If it is gone, it only leaves the list. */
  saveDevice: operation(async ({ id, canReceiveNotifications }: DeviceChange, services) => {
    const all = await load(accountReads.devices, null, services, 'neverUseCache');
    const latest = all.find((device) => device.id === id);
    if (latest) await save(services, { ...latest, canReceiveNotifications });
  }),
  deleteDevice: operation(({ id }: { id: string }, services) =>
    removeDevice(services, { id, userId: signedInUser(services) }),
  ),
};
