import { flag, instantOrNull, type Row, table, text, textOrNull } from '../database/table';
import { type JsonObject, jsonToBoolean, jsonToDateTime, jsonToNonNullString, jsonToString } from './json';

/** Devices that are registered for push messages. */
export const devices = table('devices', ['id', 'userId'], {
  id: text(1, 255),
  userId: text(1, 255),
  fcmToken: text(),
  apnsToken: textOrNull(),
  name: text(1, 255),
  platform: text(1, 64),
  isCurrent: flag(),
  canReceiveNotifications: flag(true),
  createdAt: instantOrNull(),
  updatedAt: instantOrNull(),
});
export type DeviceRow = Row<typeof devices>;

/** The reply has neither the device's user nor whether the app runs on it. */
export const readDevice = (
  item: JsonObject,
  userId: string,
  isCurrent?: boolean,
): Partial<DeviceRow> & Pick<DeviceRow, 'id'> => ({
  id: jsonToNonNullString(item.id) ?? '',
  userId,
  isCurrent,
  fcmToken: jsonToNonNullString(item.fcm_token),
  apnsToken: jsonToString(item.apns_token),
  name: jsonToNonNullString(item.name),
  platform: jsonToNonNullString(item.platform),
  canReceiveNotifications: jsonToBoolean(item.allow_notifications),
  createdAt: jsonToDateTime(item.created_at),
  updatedAt: jsonToDateTime(item.updated_at),
});

/** What the app sends of a device, to register it, to change it or as a ping. */
export type DeviceForm = Pick<DeviceRow, 'name' | 'platform' | 'fcmToken' | 'apnsToken' | 'canReceiveNotifications'>;

/** A ping only shows that the device is in use. It leaves out whether the device gets messages: another one may have changed that. */
export const deviceToJson = (device: DeviceForm, isPing = false) => ({
  name: device.name,
  apns_token: device.apnsToken,
  fcm_token: device.fcmToken,
  platform: device.platform,
  ...(!isPing && { allow_notifications: device.canReceiveNotifications }),
});
