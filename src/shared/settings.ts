// Reads the app's settings, one nested map, by dotted keys such as "firebase.remoteConfig.isEnabled".

export type SettingsMap = { readonly [key: string]: unknown };

interface Kinds {
  text: string;
  number: number;
  flag: boolean;
  list: readonly unknown[];
  map: SettingsMap;
}
export type SettingKind = keyof Kinds;

const isMap = (value: unknown): value is SettingsMap =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const settingTests: { [K in SettingKind]: (value: unknown) => boolean } = {
  text: (value) => typeof value === 'string',
  number: (value) => typeof value === 'number',
  flag: (value) => typeof value === 'boolean',
  list: Array.isArray,
  map: isMap,
};

/** A new map in which the overrides win key by key, at every depth. Null never overwrites, and lists are never merged. */
export function deepMergeMaps(base: SettingsMap, overrides: SettingsMap): SettingsMap {
  if (!Object.keys(overrides).length) return { ...base };
  const merged: Record<string, unknown> = {};
  deepMergeInto(base, merged);
  deepMergeInto(overrides, merged);
  return merged;
}

function deepMergeInto(source: SettingsMap, target: Record<string, unknown>) {
  for (const [key, value] of Object.entries(source)) {
    if (isMap(value)) {
      if (!isMap(target[key])) target[key] = {};
      deepMergeInto(value, target[key] as Record<string, unknown>);
    } else if (value !== null && value !== undefined) target[key] = value;
  }
}

/** The value at the end of a path, or undefined where a part of it is absent or null. */
export function settingsLookupByPath(map: SettingsMap, path: readonly string[]): unknown {
  let value: unknown = map;
  for (const part of path) {
    if (value === null || value === undefined) return undefined;
    if (!isMap(value)) throw new TypeError(`The setting ${path.join('.')} leads through a value that is no map`);
    value = Object.hasOwn(value, part) ? value[part] : undefined;
  }
  return value ?? undefined;
}

interface ApplicationInfo {
  version: string;
  buildNumber: string;
}

export class AppSettings {
  readonly map: SettingsMap;
  readonly application: ApplicationInfo;
  constructor(map: SettingsMap, application: ApplicationInfo) {
    this.map = map;
    this.application = application;
  }

  /** The setting, else the default; fails when it is of another kind, or absent without a default. */
  get<K extends SettingKind>(key: string, kind: K, defaultValue?: Kinds[K]): Kinds[K] {
    const value = this.find(key, kind) ?? defaultValue;
    if (value === undefined) throw new TypeError(`The setting ${key} is missing`);
    return value;
  }

  /** Like `get`, but undefined if the setting is absent. */
  find<K extends SettingKind>(key: string, kind: K): Kinds[K] | undefined {
    const value = settingsLookupByPath(this.map, key.split('.'));
    if (value !== undefined && !settingTests[kind](value)) throw new TypeError(`The setting ${key} is no ${kind}`);
    return value as Kinds[K] | undefined;
  }

  isOptionEnabled(name: string): boolean {
    return this.get('options', 'map')[name] === true;
  }

  get isFree() {
    return this.isOptionEnabled('free');
  }

  /** The app runs inside another one, which signs in its users. */
  get isHosted() {
    return this.isOptionEnabled('isNetworkApp');
  }

  get isMultiCompetition() {
    return this.isOptionEnabled('multiCompetition');
  }
}
