import { flag, instant, integer, mapOrNull, type Row, table, text } from '../database/table';

/** One row per application of the account service, saying whether the account receives that application's notifications. */
export const notificationActivations = table('notification_activations', ['appUuid'], {
  appUuid: text(1, 255),
  appName: text(1, 255),
  appSlug: text(1, 64),
  isActive: flag(true),
  isHidden: flag(),
});
export type NotificationActivationRow = Row<typeof notificationActivations>;

/** One row per push notification subscription of a user in a competition. */
export const notificationSubscriptions = table('notification_subscriptions', ['id', 'competitionUuid', 'userId'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  userId: text(1, 255),
  type: text(1, 64),
  permission: text(1, 64),
  data: mapOrNull<Record<string, unknown>>(),
  limitPerDay: integer(-1),
  isActive: flag(true),
  updatedAt: instant(),
});
export type NotificationSubscriptionRow = Row<typeof notificationSubscriptions>;
