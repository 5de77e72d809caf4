// Reads a setting that can be changed without a release, or else the built-in one.
import { type AppSettings, type SettingKind, type SettingsMap, settingsLookupByPath, settingTests } from './settings';

/** The remote parameters as texts, by name. */
export type RemoteValues = Readonly<Record<string, string>>;

type RemoteKind = Exclude<SettingKind, 'list'>;
type Value<Kind extends RemoteKind> = ReturnType<typeof AppSettings.prototype.get<Kind>>;

const parameterOf = (name: string) => `${name}_production`;

/** For keys without a dot, whose value is the parameter's whole text. A missing parameter counts as an empty text. */
const readers: { [Kind in RemoteKind]: (text: string) => Value<Kind> } = {
  text: (text) => text,
  number: (text) => Number(text) || 0,
  flag: (text) => /^(1|true|t|yes|y|on)$/i.test(text),
  map: (text) => (text ? (JSON.parse(text) as SettingsMap) : {}),
};

/** "holdingScreen.isEnabled" stands under "isEnabled" in the JSON text of the parameter "holdingScreen_production". */
export function readRemoteSetting<Kind extends RemoteKind>(
  settings: AppSettings,
  remote: RemoteValues,
  key: string,
  kind: Kind,
  defaultValue?: Value<Kind>,
): Value<Kind> {
  const builtIn = () => settings.get(key, kind, defaultValue);
  if (!settings.get('firebase.remoteConfig.isEnabled', 'flag', false)) return builtIn();
  const [name = '', ...path] = key.split('.');
  const text = remote[parameterOf(name)] ?? '';
  if (!path.length) return readers[kind](text);
  const value = lookup(text, path);
  return settingTests[kind](value) ? (value as Value<Kind>) : builtIn();
}

function lookup(text: string, path: readonly string[]): unknown {
  try {
    return settingsLookupByPath(JSON.parse(text), path);
  } catch {
    return undefined;
  }
}
