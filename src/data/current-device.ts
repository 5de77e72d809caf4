// The device that the app runs on, as the account service knows it.
import { desc, eq, or } from 'drizzle-orm';
import { devices } from '../models/device';
import { select } from '../models/entities';
import { firstAccountCalls } from './calls/first-account-calls';
import type { RequestHeaders } from './remote';
import type { Services } from './services';
import { signedInUser } from './signed-in-user';

/** The row of the device that the app runs on, or else the one with this token. */
export function findDevice(userId: string, fcmToken?: string) {
  return select(
    'devices',
    { userId },
    {
      where: (device) =>
        or(eq(device.isCurrent, true), fcmToken === undefined ? undefined : eq(device.fcmToken, fcmToken)),
      orderBy: (device) => [desc(device.isCurrent)],
      limit: 1,
    },
  );
}

export async function removeDevice(
  { account, database }: Services,
  { id, userId }: { id: string; userId: string },
  headers?: RequestHeaders,
) {
  await account.call({ ...firstAccountCalls.deleteDevice(id), headers });
  await database.transaction((write) => write.delete(devices, { userId }, eq(devices.id, id)));
}

/** Ends push messages at a sign-out. The headers have the token of the user who leaves. */
export async function deleteCurrentDevice(services: Services, headers: RequestHeaders) {
  const [device] = await services.database.read(findDevice(signedInUser(services)));
  if (device) await removeDevice(services, device, headers);
}
