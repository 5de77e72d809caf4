/*
 * Checks how the banner's size and unit name are picked from settings, including the fallbacks.
 * The sizes lie under `advertising.adMob` and the units directly under `advertising`, so both
 * places that `settingOf` looks in are covered.
 */
import { expect, test } from 'vitest';
import { AppSettings } from '../../shared/settings';
import { adSlotSizeFor, adUnitFor } from './ad-slot';

const settingsOf = (advertising: object) =>
  new AppSettings({ advertising: { ...advertising } }, { version: '1', buildNumber: '1' });

const small = { viewport: [0, 0], size: [320, 50] };
const large = { viewport: [728, 600], size: [728, 90] };

// Order decides, not size: with `small` first, it wins even at 800 by 800, where `large` would
// fit. At 800 by 500, `large` needs a height of 600 and is passed over; at exactly 728 by 600 it
// fits.
test.each([
  ['the first size that fits', [small, large], { width: 800, height: 800 }, { width: 320, height: 50 }],
  ['a size that is low enough', [large, small], { width: 800, height: 500 }, { width: 320, height: 50 }],
  ['a large size', [large, small], { width: 728, height: 600 }, { width: 728, height: 90 }],
  ['the smallest size without settings', undefined, { width: 800, height: 800 }, { width: 320, height: 50 }],
  [
    'the smallest size if a row is invalid',
    [{ ...large, size: ['a', 90] }],
    { width: 800, height: 800 },
    { width: 320, height: 50 },
  ],
])('the banner of a window has %s', (_, application, available, size) => {
  expect(adSlotSizeFor(settingsOf({ adMob: { mapping: { application } } }), available)).toEqual(size);
});

// A unit given only for iOS doesn't serve Android, which gets the slot's own name.
test.each([
  ['x', { application: { android: 'x' } }],
  ['application', { application: { ios: 'x' } }],
  ['y', { application: 'y' }],
  ['application', {}],
])('the ad unit is "%s" with %j', (unit, slots) => {
  expect(adUnitFor(settingsOf({ slots }), 'android')).toBe(unit);
});
