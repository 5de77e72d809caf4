/*
 * Checks when `readRemoteSetting` takes a value from the remote texts and when it falls back to
 * the built-in one. A dotted key is looked up inside a parameter's JSON, a key without a dot takes
 * the whole text.
 */
import { expect, test } from 'vitest';
import { readRemoteSetting } from './remote-settings';
import { AppSettings, type SettingsMap } from './settings';

/**
 * `map` is spread last, so a test can replace any default, even the switch for remote settings.
 */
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
])('the flag "isEnabled" of the remote text %s is %s', (holdingScreen_production, expected) => {
  // For undefined the parameter is left out altogether, as if the back end had never sent it.
  const remote = { ...(holdingScreen_production !== undefined && { holdingScreen_production }) };
  // Text that isn't JSON makes the parser throw. `lookup` catches that, and the default false is
  // returned.
  expect(readRemoteSetting(settings(), remote, 'holdingScreen.isEnabled', 'flag', false)).toBe(expected);
});

test('the built-in value counts if the parameter lacks the setting, or if remote settings are off', () => {
  const on = '{"isEnabled": true}';
  const read = (appSettings: AppSettings, remote: Record<string, string>) =>
    readRemoteSetting(appSettings, remote, 'holdingScreen.isEnabled', 'flag', false);
  // The name lacks the suffix "_production", so the parameter isn't found.
  expect(read(settings(), { holdingScreen: on })).toBe(false);
  expect(read(settings({}, false), { holdingScreen_production: on })).toBe(false);
  expect(read(settings({ holdingScreen: { isEnabled: true } }), { holdingScreen_production: '{"a": 1}' })).toBe(true);
});

test('a setting whose key has no dot is the whole remote text, even if that is missing', () => {
  const builtInSettings = settings({ name: 'App', limit: 7, maintenance: true });
  expect(readRemoteSetting(builtInSettings, { maintenance_production: 'true' }, 'maintenance', 'flag')).toBe(true);
  // The built-in true is ignored here: a missing parameter reads as an empty text, which is no
  // flag.
  expect(readRemoteSetting(builtInSettings, {}, 'maintenance', 'flag')).toBe(false);
  expect(readRemoteSetting(builtInSettings, { limit_production: '12' }, 'limit', 'number')).toBe(12);
  expect(readRemoteSetting(builtInSettings, {}, 'name', 'text')).toBe('');
  expect(readRemoteSetting(builtInSettings, {}, 'options', 'map')).toEqual({});
});
