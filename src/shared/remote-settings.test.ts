import { expect, test } from 'vitest';
import { readRemoteSetting } from './remote-settings';
import { AppSettings, type SettingsMap } from './settings';

const settings = (map: SettingsMap = {}, isEnabled = true) =>
  new AppSettings({ firebase: { remoteConfig: { isEnabled } }, ...map }, { version: '1', buildNumber: '1' });

test.each([
  ['{"isEnabled": true}', true],
  ['{"isEnabled": "yes"}', false],
  ['{}', false],
  ['[1]', false],
  ['no JSON', false],
  ['', false],
  [undefined, false],
])('a remote text %s is worth as much as its type is right', (holdingScreen_production, expected) => {
  const remote = { ...(holdingScreen_production !== undefined && { holdingScreen_production }) };
  expect(readRemoteSetting(settings(), remote, 'holdingScreen.isEnabled', 'flag', false)).toBe(expected);
});

test('only the parameter of this setting counts, and none where remote settings are off', () => {
  const on = '{"isEnabled": true}';
  const read = (from: AppSettings, remote: Record<string, string>) =>
    readRemoteSetting(from, remote, 'holdingScreen.isEnabled', 'flag', false);
  expect(read(settings(), { holdingScreen: on })).toBe(false);
  expect(read(settings({}, false), { holdingScreen_production: on })).toBe(false);
  expect(read(settings({ holdingScreen: { isEnabled: true } }), { holdingScreen_production: '{"a": 1}' })).toBe(true);
});

test('a setting of one part is what the remote text says, even nothing', () => {
  const built = settings({ name: 'App', most: 7, maintenance: true });
  expect(readRemoteSetting(built, { maintenance_production: 'true' }, 'maintenance', 'flag')).toBe(true);
  expect(readRemoteSetting(built, {}, 'maintenance', 'flag')).toBe(false);
  expect(readRemoteSetting(built, { most_production: '12' }, 'most', 'number')).toBe(12);
  expect(readRemoteSetting(built, {}, 'name', 'text')).toBe('');
  expect(readRemoteSetting(built, {}, 'options', 'map')).toEqual({});
});
