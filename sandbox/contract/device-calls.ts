// Push messages: the devices of a user, and which messages each app may send.
import * as v from 'valibot';
import { type Contract, exactly, mayHold, nothing } from './call';
import { anyId, anyNumber, flag, flagText, instant, text } from './values';

/**
 * Kept as plain fields, because replies wrap them as they are and the refusal of a save adds
 * `errors` to them.
 */
const device = {
  id: anyId,
  name: text,
  platform: text,
  fcm_token: text,
  apns_token: text,
  allow_notifications: flag,
  created_at: instant,
  updated_at: instant,
};

/**
 * `apns_token` may be null but has to be there; leaving it out is a fault.
 */
const sentDevice = { name: text, platform: text, fcm_token: text, apns_token: v.nullable(text) };

/**
 * Adding and changing a device share this whole contract. `fcm_token` under `errors` takes any
 * value, so the form of that message isn't checked.
 */
const savedDevice = {
  body: exactly({ device: exactly({ ...sentDevice, allow_notifications: flag }) }),
  reply: mayHold(device),
  /** If another device has the push token, the refusal contains that device. */
  refusal: mayHold({ ...device, errors: mayHold({ fcm_token: v.unknown() }) }),
};

/**
 * A ping replaces only the body, in which `allow_notifications` may be left out; its reply and
 * refusal are still those of a save. Elsewhere that flag is required, so a save can't leave the
 * setting unsaid.
 */
export const deviceCalls: Contract = {
  'GET /devices': { reply: v.array(mayHold(device)) },
  'POST /devices': savedDevice,
  'PUT /devices/:id': savedDevice,
  'PUT /devices/:id/ping': {
    ...savedDevice,
    body: exactly({ device: exactly({ ...sentDevice, allow_notifications: v.optional(flag) }) }),
  },
  'DELETE /devices/:id': { reply: nothing },
  'GET /notification_permissions': {
    reply: v.array(mayHold({ notification_type_identifier: text, permission_type: text })),
  },
  'PUT /notification_activations': {
    query: exactly({ active: flagText, application_uid: text }),
    reply: nothing,
  },
};

/**
 * Serves both as an item of the list and as the reply to a save, so a new key is needed here just
 * once.
 */
const subscription = mayHold({
  id: anyId,
  notification_type_identifier: text,
  notification_permission_identifier: text,
  active: flag,
  limit_per_day: anyNumber,
  subscription_data: v.record(text, v.unknown()),
  updated_at: instant,
});

/**
 * All three keys must be sent, even when a change is about one of them: `{ active: true }` alone
 * is a fault, since null and missing differ here.
 */
const savedSubscription = {
  body: exactly({
    notification_subscription: exactly({
      active: flag,
      /** Null for no limit. */
      limit_per_day: v.nullable(v.number()),
      subscription_data: v.nullable(v.record(text, v.unknown())),
    }),
  }),
  reply: subscription,
};

/** Subscriptions belong to a competition, and so to the game back end. */
export const subscriptionCalls: Contract = {
  'GET /:competition/:season/notifications/notification_subscriptions': { reply: v.array(subscription) },
  'POST /:competition/:season/notifications/notification_subscriptions': savedSubscription,
  'PUT /:competition/:season/notifications/notification_subscriptions/:id': savedSubscription,
};
