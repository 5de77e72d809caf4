// The devices to which the account service sends push messages.
import { desc, eq, or } from 'drizzle-orm';
import { type DeviceForm, devices } from '../../models/device';
import { select } from '../../models/entities';
import { signedInUser } from '../account-cache';
import { accountCalls } from '../calls/account-calls';
import { FcmTokenTakenException } from '../calls/account-errors';
import type { RequestHeaders } from '../remote';
import type { Services } from '../services';
import { operation } from './operation';

/** The row of the device that the app runs on; with a token, also a row that has it. */
function findDevice(userId: string, fcmToken?: string) {
  return select(
    'devices',
    { userId },
    {
      where: (own) => or(eq(own.isCurrent, true), fcmToken === undefined ? undefined : eq(own.fcmToken, fcmToken)),
      orderBy: (own) => [desc(own.isCurrent)],
      limit: 1,
    },
  );
}

type SavedDevice = Parameters<typeof accountCalls.saveDevice>[0];

async function save(services: Services, device: SavedDevice, isPing = false) {
  const userId = signedInUser(services);
  const saved = await services.account.call(accountCalls.saveDevice(device, userId, isPing));
  if (services.session.userId === userId) await services.database.transaction((write) => write.put(devices, saved));
}

async function removeDevice(
  { account, database }: Services,
  { id, userId }: { id: string; userId: string },
  headers?: RequestHeaders,
) {
  await account.call({ ...accountCalls.deleteDevice(id), headers });
  await database.transaction((write) => write.delete(devices, { userId }, eq(devices.id, id)));
}

/** No more messages for who leaves; the headers say who that is. */
export async function deleteCurrentDevice(services: Services, headers: RequestHeaders) {
  const [device] = await services.database.read(findDevice(signedInUser(services)));
  if (device) await removeDevice(services, device, headers);
}

export const deviceOperations = {
  /** Tells the service where push messages for the user go: a new device, a changed token, or a sign of life. */
  registerDevice: operation(async (form: DeviceForm, services) => {
    const userId = signedInUser(services);
    const [known] = await services.database.read(findDevice(userId, form.fcmToken));
    const device = { ...form, ...known, fcmToken: form.fcmToken, isCurrent: true };
    try {
      await save(services, device, known?.fcmToken === form.fcmToken);
    } catch (error) {
      if (!(error instanceof FcmTokenTakenException)) throw error;
      // Another record has this token: it is this device. If that is refused too, the next start tries again.
      await save(services, { ...form, id: error.device.id, isCurrent: true }, true).catch(() => undefined);
    }
  }),
  saveDevice: operation((device: SavedDevice, services) => save(services, device)),
  deleteDevice: operation(({ id }: { id: string }, services) =>
    removeDevice(services, { id, userId: signedInUser(services) }),
  ),
};
