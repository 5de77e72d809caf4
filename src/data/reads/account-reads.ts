// Who is signed in, with the account, and what they have set.
import { and, eq } from 'drizzle-orm';
import type { QueryContext } from '../../database/select';
import { readAccount } from '../../models/account';
import { countries, readCountries } from '../../models/country';
import { devices } from '../../models/device';
import { select } from '../../models/entities';
import { storeAccount } from '../account-cache';
import { accountCalls } from '../calls/account-calls';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { read } from './read';

const idOf = (user: QueryContext) => user.userId ?? '';

// A screen may still be open when its user has left: then there is nothing to ask for.

async function fetchAccount(services: Services) {
  const id = services.session.userId;
  if (id === null) return;
  const reply = await services.account.call(accountCalls.account(id));
  if (services.session.userId === id) await storeAccount(services, readAccount(reply));
}

async function fetchDevices(services: Services) {
  const { userId } = services.session;
  if (userId === null) return;
  const found = await services.account.call(accountCalls.devices(userId));
  if (services.session.userId !== userId) return;
  await services.database.transaction((write) => {
    const known = new Set(found.map(({ id }) => id));
    for (const { id } of write.rows(select('devices', { userId }, { fields: ['id'] })))
      if (!known.has(id)) write.delete(devices, eq(devices.id, id));
    for (const device of found) write.put(devices, device);
  });
}

/** The list comes with the app, in a part of its own that few need. */
async function loadCountries({ database }: Services) {
  const { default: list } = await import('../../models/countries.csv?raw');
  await database.transaction((write) => {
    for (const country of readCountries(list)) write.put(countries, country);
  });
}

export const accountReads = {
  countries: read({
    key: () => 'countries',
    rows: (_: null, user) => select('countries', user, {}, { orderBy: (own) => [own.name] }),
    fetch: (_, services) => loadCountries(services),
    freshness: Number.POSITIVE_INFINITY,
  }),

  /** The account's user as the last sign-in or renewal told of them. */
  accountUser: read({
    key: () => 'account-user',
    rows: (_: null, user) =>
      select(
        'sessions',
        user,
        {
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
        },
        { where: (own) => eq(own.id, idOf(user)) },
      ),
  }),
  account: read({
    key: () => 'account',
    rows: (_: null, user) => select('accounts', user, {}, { where: (own) => eq(own.id, idOf(user)) }),
    fetch: (_, services) => fetchAccount(services),
  }),
  /** What comes with the account: the same request refreshes them. */
  accountAddress: read({
    key: () => 'account',
    rows: (_: null, user) => select('addresses', user, {}, { where: (own) => eq(own.accountId, idOf(user)) }),
    fetch: (_, services) => fetchAccount(services),
  }),
  accountDocuments: read({
    key: () => 'account',
    rows: (_: null, user) => select('documents', user, {}, { where: (own) => eq(own.accountId, idOf(user)) }),
    fetch: (_, services) => fetchAccount(services),
  }),
  notificationActivations: read({
    key: () => 'account',
    rows: (_: null, user) =>
      select(
        'notificationActivations',
        user,
        {},
        { where: (own) => eq(own.isHidden, false), orderBy: (own) => [own.appName] },
      ),
    fetch: (_, services) => fetchAccount(services),
  }),

  devices: read({
    key: () => 'devices',
    rows: (_: null, user) =>
      select('devices', user, {}, { where: (own) => eq(own.userId, idOf(user)), orderBy: (own) => [own.name] }),
    fetch: (_, services) => fetchDevices(services),
  }),
  notificationSubscriptions: read({
    key: ({ competitionUuid }: SeasonScope) => `notification-subscriptions:${competitionUuid}`,
    rows: ({ competitionUuid }, user) =>
      select(
        'notificationSubscriptions',
        user,
        {},
        { where: (own) => and(eq(own.competitionUuid, competitionUuid), eq(own.userId, idOf(user))) },
      ),
    fetch: async (scope, services) => {
      if (services.session.isSignedIn) await fetchList(services, gameCalls.notificationSubscriptions(scope));
    },
  }),

  /** What the user has set or seen, by key. */
  settings: read({
    key: () => 'settings',
    rows: (_: null, user) => select('settings', user, {}, { where: (own) => eq(own.userId, idOf(user)) }),
    fetch: async (_, services) => {
      if (services.user().userId !== null) await fetchList(services, gameCalls.settings());
    },
  }),
};
