/*
 * Defines the tables for notification settings and converts between them and JSON. Two readers
 * turn items into rows, and `subscriptionToJson` turns a form back into the fields of a request.
 * Fields that weren't sent stay undefined in the readers, while an id that is missing or null
 * throws.
 */
import { flag, instant, integer, mapOrNull, type Row, table, text, texts } from '../database/table';
import { type SubscriptionForm, UNLIMITED } from '../shared/notifications';
import { ifSent, isObject, jsonToBoolean, jsonToDateTime, jsonToInt, jsonToNonNullString, requiredText } from './json';
import { type Reader, row } from './reader';

/** Whether the account gets the notifications of each application of the account service. */
export const notificationActivations = table('notification_activations', ['appUuid'], {
  appUuid: text(1, 255),
  appName: text(1, 255),
  appSlug: text(1, 64),
  isActive: flag(true),
  isHidden: flag(),
});
export type NotificationActivationRow = Row<typeof notificationActivations>;

export const readActivation: Reader = (item) => {
  // The two flags accept true, "true" and 1 or their opposites; null counts as not sent, and any
  // other value throws.
  const activation = {
    appUuid: requiredText(item, 'application_uid'),
    appName: jsonToNonNullString(item.application_name),
    appSlug: jsonToNonNullString(item.application_slug),
    isActive: jsonToBoolean(item.notifications_enabled),
    isHidden: jsonToBoolean(item.application_hidden),
  };
  return [row(notificationActivations, activation, { isActive: false })];
};

/** The kinds of notifications that a user may get, in the order of the account service. */
export const notificationPermissions = table('notification_permissions', ['userId'], {
  userId: text(1, 255),
  names: texts(),
});

/** A user's subscriptions to push notifications. */
export const notificationSubscriptions = table('notification_subscriptions', ['id', 'competitionUuid', 'userId'], {
  id: text(1, 255),
  competitionUuid: text(1, 255),
  userId: text(1, 255),
  type: text(1, 64),
  permission: text(1, 64),
  data: mapOrNull<Record<string, unknown>>(),
  limitPerDay: integer(UNLIMITED),
  isActive: flag(true),
  updatedAt: instant(),
});
export type NotificationSubscriptionRow = Row<typeof notificationSubscriptions>;

export const readSubscription: Reader = (item, { competitionUuid, userId }) => {
  // Null means something different for each field: `limit_per_day` becomes `UNLIMITED`,
  // `subscription_data` stays null, and `updated_at` counts as not sent. Data that is no object
  // also becomes null, and an object is copied one level deep.
  const subscription = {
    id: requiredText(item, 'id'),
    competitionUuid,
    userId: userId ?? undefined,
    type: jsonToNonNullString(item.notification_type_identifier),
    permission: jsonToNonNullString(item.notification_permission_identifier),
    data: ifSent(item.subscription_data, (data) => (isObject(data) ? { ...data } : null)),
    limitPerDay: jsonToInt(item.limit_per_day, UNLIMITED),
    isActive: jsonToBoolean(item.active),
    updatedAt: jsonToDateTime(item.updated_at) ?? undefined,
  };
  return [row(notificationSubscriptions, subscription, { isActive: false })];
};

/**
 * Reverses the reader's treatment of the limit: `UNLIMITED` goes out as null, which
 * `readSubscription` reads as `UNLIMITED` again, while a limit of 5 stays 5. The constant itself
 * never leaves in `limit_per_day`.
 */
export const subscriptionToJson = ({ isActive, limitPerDay, data }: SubscriptionForm) => ({
  active: isActive,
  limit_per_day: limitPerDay === UNLIMITED ? null : limitPerDay,
  subscription_data: data,
});
