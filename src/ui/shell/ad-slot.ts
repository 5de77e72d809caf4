// The ad unit and the size of the banner in the app's frame, from the settings.
import type { BannerSize } from '../../platform/adverts';
import type { AppSettings, SettingsMap } from '../../shared/settings';

const SLOT = 'application';
const smallestSize: BannerSize = { width: 320, height: 50 };

const mapOf = (value: unknown) => (typeof value === 'object' && value !== null ? (value as SettingsMap) : {});
const isPair = (value: unknown): value is readonly [number, number] =>
  Array.isArray(value) && value.length === 2 && value.every(Number.isFinite);

const settingOf = (settings: AppSettings, name: string) =>
  settings.find(`advertising.${name}`, 'map') ?? settings.find(`advertising.adMob.${name}`, 'map');

/** The first size whose `viewport` fits into the window; the smallest if none does, or once a row is invalid. */
export function adSlotSizeFor(settings: AppSettings, windowSize: BannerSize): BannerSize {
  const sizes = settingOf(settings, 'mapping')?.[SLOT];
  for (const row of Array.isArray(sizes) ? sizes : []) {
    const { viewport, size } = mapOf(row);
    if (!isPair(viewport) || !isPair(size)) return smallestSize;
    if (viewport[0] <= windowSize.width && viewport[1] <= windowSize.height) return { width: size[0], height: size[1] };
  }
  return smallestSize;
}

/** The name of the banner at the advertising service. Each platform may have its own. */
export function adUnitFor(settings: AppSettings, platform: 'android' | 'ios'): string {
  const unit = settingOf(settings, 'slots')?.[SLOT];
  const unitName = typeof unit === 'string' ? unit : mapOf(unit)[platform];
  return typeof unitName === 'string' ? unitName : SLOT;
}
