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
import { storeReply } from '../fetch-and-store';
import { importPart } from '../import-part';
import type { Services } from '../services';
import { read, seasonRead } from './read';

const userIdOf = (context: QueryContext) => context.userId ?? '';

// A screen may still be open after its user has signed out. Then there is nothing to fetch.

async function fetchAccount(services: Services) {
  const id = services.session.userId;
  if (id === null) return;
  const reply = await services.account.call(accountCalls.account(id));
  // The user may have signed out or changed while the request was running. The reply is then
  // dropped, or one user's account would be stored during the session of another.
  if (services.session.userId === id) await storeAccount(services, reply);
}

async function fetchDevices(services: Services) {
  const { userId } = services.session;
  if (userId === null) return;
  const reply = await services.account.call(accountCalls.devices());
  if (services.session.userId !== userId) return;
  // The rows get the id from before the request, which the check above has just found to be
  // unchanged.
  const reader: Reader = (item) => [row(devices, readDevice(item, userId), { platform: 'android' })];
  await storeReply(services, { path: ['devices'], reader, replace: { table: devices } }, reply);
}

async function fetchPermissions({ session, account, database }: Services) {
  const { userId } = session;
  if (userId === null) return;
  const names = await account.call(accountCalls.notificationPermissions());
  await database.transaction((write) => {
    // Checked inside the transaction, because the user can still change until it starts. In that
    // case nothing is written. One row holds all names of a user, so a user without permissions
    // still gets a row, with whatever empty list the reply has.
    if (session.userId === userId) write.put(notificationPermissions, { userId, names });
  });
}

/** The list is a separate part of the app, since few users need it. */
async function loadCountries({ database }: Services) {
  // With `?raw`, Vite delivers the CSV file as one text in the default export, which
  // `readCountries` turns into rows. They are written in a single transaction, so a failure
  // halfway leaves no partial list.
  const { default: list } = await importPart(() => import('../../models/countries.csv?raw'));
  await database.transaction((write) => {
    for (const country of readCountries(list)) write.put(countries, country);
  });
}

/** One request fetches the account with all that belongs to it. */
const accountFetch = {
  // The key is constant because the account needs no arguments. The reads that spread this object
  // have the key and the fetch in common, and differ only in the table they select from.
  sharedFetchKey: () => 'account',
  fetch: (_: null, services: Services) => fetchAccount(services),
};

/**
 * In each read, `rows` selects from the local database, and `fetch`, where there is one, brings
 * data into it. A fetch returns no rows itself: what it has stored becomes visible through `rows`.
 */
export const accountReads = {
  countries: read({
    allowsAnonymous: true,
    rows: (_: null, context) => select('countries', context, { orderBy: (country) => [byName(country.name)] }),
    fetch: (_, services) => loadCountries(services),
    freshness: Number.POSITIVE_INFINITY,
  }),

  /** The user's data from the last sign-in, or renewal of the session. */
  accountUser: read({
    // Without a `fetch`, this read shows only what the `sessions` table already holds. The listed
    // fields keep other columns out of the result, so a screen that needs one more must add it
    // here.
    rows: (_: null, context) =>
      select('sessions', context, {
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
        where: (session) => eq(session.id, userIdOf(context)),
      }),
  }),
  account: read({
    ...accountFetch,
    rows: (_, context) => select('accounts', context, { where: (account) => eq(account.id, userIdOf(context)) }),
  }),
  accountAddress: read({
    ...accountFetch,
    // Addresses have an id of their own, so they are matched by the account they belong to, as the
    // documents are below.
    rows: (_, context) =>
      select('addresses', context, { where: (address) => eq(address.accountId, userIdOf(context)) }),
  }),
  accountDocuments: read({
    ...accountFetch,
    rows: (_, context) =>
      select('documents', context, { where: (document) => eq(document.accountId, userIdOf(context)) }),
  }),
  notificationActivations: read({
    ...accountFetch,
    rows: (_, context) =>
      select('notificationActivations', context, {
        where: (activation) => eq(activation.isHidden, false),
        orderBy: (activation) => [activation.appName],
      }),
  }),

  devices: read({
    rows: (_: null, context) => select('devices', context, { orderBy: (device) => [byName(device.name)] }),
    fetch: (_, services) => fetchDevices(services),
  }),
  notificationPermissions: read({
    rows: (_: null, context) => select('notificationPermissions', context),
    fetch: (_, services) => fetchPermissions(services),
  }),
  notificationSubscriptions: seasonRead('notificationSubscriptions', { call: gameCalls.notificationSubscriptions }),
};
