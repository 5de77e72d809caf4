// The signed-in user's account, devices and messages.
import { eq } from 'drizzle-orm';
import { byName } from '../../database/conditions';
import type { QueryContext } from '../../database/scope';
import { countries, readCountries } from '../../models/country';
import { devices, readDevice } from '../../models/device';
import { select } from '../../models/entities';
import { notificationPermissions } from '../../models/notification';
import { type Reader, row } from '../../models/reader';
import { storeAccount } from '../account-cache';
import { accountCalls } from '../calls/account-calls';
import { gameCalls } from '../calls/game-calls';
import { storeReply } from '../fetch-list';
import { importPart } from '../import-part';
import type { Services } from '../services';
import { read, seasonRead } from './read';

const idOf = (user: QueryContext) => user.userId ?? '';

// A screen may still be open after its user has signed out. Then there is nothing to fetch.

async function fetchAccount(services: Services) {
  const id = services.session.userId;
  if (id === null) return;
  const reply = await services.account.call(accountCalls.account(id));
  if (services.session.userId === id) await storeAccount(services, reply);
}

async function fetchDevices(services: Services) {
  const { userId } = services.session;
  if (userId === null) return;
  const reply = await services.account.call(accountCalls.devices());
  if (services.session.userId !== userId) return;
  const reader: Reader = (item) => [row(devices, readDevice(item, userId), { platform: 'android' })];
  await storeReply(services, { path: ['devices'], reader, replace: { table: devices } }, reply);
}

async function fetchPermissions({ session, account, database }: Services) {
  const { userId } = session;
  if (userId === null) return;
  const names = await account.call(accountCalls.notificationPermissions());
  await database.transaction((write) => {
    if (session.userId === userId) write.put(notificationPermissions, { userId, names });
  });
}

/** The list is a separate part of the app, since few users need it. */
async function loadCountries({ database }: Services) {
  const { default: list } = await importPart(() => import('../../models/countries.csv?raw'));
  await database.transaction((write) => {
    for (const country of readCountries(list)) write.put(countries, country);
  });
}

/** One request fetches the account with all that belongs to it. */
const ofAccount = {
  sharedFetchKey: () => 'account',
  fetch: (_: null, services: Services) => fetchAccount(services),
};

export const accountReads = {
  countries: read({
    allowsAnonymous: true,
    rows: (_: null, user) => select('countries', user, { orderBy: (own) => [byName(own.name)] }),
    fetch: (_, services) => loadCountries(services),
    freshness: Number.POSITIVE_INFINITY,
  }),

  /** The user's data from the last sign-in, or renewal of the session. */
  accountUser: read({
    rows: (_: null, user) =>
      select('sessions', user, {
        fields: [
          'id',
          'email',
          'firstName',
          'lastName',
          'countryId',
          'status',
          'balance',
          'depositLimit',
          'selfExcluded',
          'needsMandatoryVerification',
        ],
        where: (own) => eq(own.id, idOf(user)),
      }),
  }),
  account: read({
    ...ofAccount,
    rows: (_, user) => select('accounts', user, { where: (own) => eq(own.id, idOf(user)) }),
  }),
  accountAddress: read({
    ...ofAccount,
    rows: (_, user) => select('addresses', user, { where: (own) => eq(own.accountId, idOf(user)) }),
  }),
  accountDocuments: read({
    ...ofAccount,
    rows: (_, user) => select('documents', user, { where: (own) => eq(own.accountId, idOf(user)) }),
  }),
  notificationActivations: read({
    ...ofAccount,
    rows: (_, user) =>
      select('notificationActivations', user, {
        where: (own) => eq(own.isHidden, false),
        orderBy: (own) => [own.appName],
      }),
  }),

  devices: read({
    rows: (_: null, user) => select('devices', user, { orderBy: (own) => [byName(own.name)] }),
    fetch: (_, services) => fetchDevices(services),
  }),
  notificationPermissions: read({
    rows: (_: null, user) => select('notificationPermissions', user),
    fetch: (_, services) => fetchPermissions(services),
  }),
  notificationSubscriptions: seasonRead('notificationSubscriptions', { call: gameCalls.notificationSubscriptions }),
};
