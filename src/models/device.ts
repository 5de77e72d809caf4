import { flag, instantOrNull, type Row, table, text, textOrNull } from '../database/table';

/** One row per device of a user registered for push messages. */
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
