/*
 * Drives a settings upload through real operations and a fake back end whose settings can't be
 * fetched at first. Each round changes one setting, checks that it isn't sent yet, then lets the
 * fetch succeed and expects old and new setting in one request. The second round runs with the
 * same services, so nothing of the first user may be left in it.
 */
import { expect, test } from 'vitest';
import { accountOperations } from './operations/account-operations';
import { fetchSettings } from './reads/user-reads';
import { signIn, testServices } from './test-services';

const season = { competitionUuid: 'motorsport', seasonUuid: '2026' };

test('a setting that is changed before the others are fetched is sent with them afterwards, also for the next user', async () => {
  let remoteSettings: object | undefined;
  const { services, sent } = await testServices(({ verb }) => {
    if (verb === 'PUT') return { body: {} };
    return remoteSettings ? { body: remoteSettings } : { status: 503 };
  });
  const lastPut = () => (sent.findLast(({ verb }) => verb === 'PUT')?.body as { user: object } | undefined)?.user;
  const change = (key: string) => accountOperations.saveSetting({ ...season, key, value: 'true' }, services);
  const at = '2026-01-01T12:00:00.000Z';
  const setting = { value: 'true', created_at: at, updated_at: at };

  for (const user of ['me', 'rival']) {
    await signIn(services, user);
    remoteSettings = undefined;
    await change(`new of ${user}`);
    await services.settingsUpload.flush();
    // In the second round, the last PUT is still the first user's, so this looks for the user's
    // own key, not for a missing request.
    expect(JSON.stringify(lastPut() ?? {})).not.toContain(`new of ${user}`);
    remoteSettings = { [`old of ${user}`]: setting };
    services.settingsUpload.setInFront(false); // sends at once
    await fetchSettings(season, services);
    await expect.poll(lastPut).toEqual({
      settings: {
        [`old of ${user}`]: setting,
        [`new of ${user}`]: expect.anything(),
        __updated_at__: expect.anything(),
      },
    });
  }
});
