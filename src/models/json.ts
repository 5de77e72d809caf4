// Reads single values of a server's JSON, leniently: numbers may come as text, money as millions, colours as hex text.
// What wasn't sent stays `undefined`, so that a stored value isn't overwritten; null and 0 are values.
import { parseScaled } from '../shared/money';

export type JsonObject = { readonly [key: string]: unknown };

type Read<Value> = Value | null | undefined;
const isAbsent = (value: unknown): value is null | undefined => value === null || value === undefined;

export const isPresent = (value: unknown) => !isAbsent(value);

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const objectOf = (value: unknown): JsonObject => (isObject(value) ? value : {});

/** The items of a list, whatever they are; none for anything else. */
export const itemsIn = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

/** The objects of a list; none for anything else. */
export const objectsOf = (value: unknown): JsonObject[] => itemsIn(value).filter(isObject);

/** What lies inside the objects of a list. Anything else in it stays, so that who reads the items meets it. */
export const flatMapObjects = (list: unknown, inside: (item: JsonObject) => readonly unknown[]): unknown[] =>
  itemsIn(list).flatMap((item) => (isObject(item) ? inside(item) : [item]));

/** The items of a list, with what they have in common. */
export const extendEach = (list: unknown, common: JsonObject): unknown[] =>
  flatMapObjects(list, (item) => [{ ...item, ...common }]);

/** What `read` makes of a value that was sent. */
export const ifSent = <Value>(value: unknown, read: (value: unknown) => Value): Value | undefined =>
  value === undefined ? undefined : read(value);

/** A text that every item of its kind has. */
export function requiredText(item: JsonObject, key: string): string {
  const value = item[key];
  if (isAbsent(value) || typeof value === 'object') throw new TypeError(`The item has no "${key}"`);
  return String(value);
}

export function jsonToString(value: unknown): Read<string> {
  return isAbsent(value) ? value : String(value);
}

/** For what is never without a text: null says no more than nothing. */
export const jsonToText = (value: unknown): string | undefined => jsonToString(value) ?? undefined;

/** The address of a picture, which comes alone or as the "url" of an object. What is no picture gives none. */
export function jsonToPictureUrl(value: unknown): Read<string> {
  const url = isObject(value) ? (value.url ?? null) : value;
  return url === undefined || typeof url === 'string' ? url : null;
}

const numberOf = (value: unknown, pattern: RegExp): number => {
  const isReadable = typeof value === 'number' || (typeof value === 'string' && pattern.test(value.trim()));
  const number = isReadable ? Number(value) : Number.NaN;
  if (!Number.isFinite(number)) throw new TypeError(`Not a number: ${typeof value}`);
  return number;
};

/** A whole number; the decimals of a real one are dropped. Null gives the default. */
export function jsonToInt(value: unknown): Read<number>;
export function jsonToInt(value: unknown, defaultValue: number): number | undefined;
export function jsonToInt(value: unknown, defaultValue: number | null = null): Read<number> {
  if (isAbsent(value)) return value === null ? defaultValue : value;
  return Math.trunc(numberOf(value, /^[+-]?\d+(\.\d*)?$/));
}
export const jsonToIntOrZero = (value: unknown) => jsonToInt(value, 0);

export function jsonToDouble(value: unknown): Read<number>;
export function jsonToDouble(value: unknown, defaultValue: number): number | undefined;
export function jsonToDouble(value: unknown, defaultValue: number | null = null): Read<number> {
  if (isAbsent(value)) return value === null ? defaultValue : value;
  return numberOf(value, /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i);
}
export const jsonToDoubleOrZero = (value: unknown) => jsonToDouble(value, 0);

const flags = new Map<unknown, boolean>(
  [true, false].flatMap((flag) => [flag, String(flag), Number(flag)].map((sent) => [sent, flag])),
);

/** Also as a text, or as the 1 or 0 of a database. */
export function jsonToBoolean(value: unknown): boolean | undefined {
  if (isAbsent(value)) return undefined;
  const flag = flags.get(value);
  if (flag === undefined) throw new TypeError('Neither true nor false');
  return flag;
}

const isoDate = /^[+-]?\d{4,6}-\d\d-\d\d([T ]\d\d(:?\d\d(:?\d\d([.,]\d+)?)?)?\s*(Z|UTC|[+-]\d\d(:?\d\d)?)?)?$/i;

/**
 * As every browser reads it: in large letters, with no blank before the time zone, and a colon and minutes inside it. A time without
 * one is that of UTC.
 */
const normalizeDate = (date: string) =>
  date
    .toUpperCase()
    .replace(/ (?=\d)/, 'T')
    .replace(/\s+/, '')
    .replace(',', '.')
    .replace(/UTC$/, 'Z')
    .replace(/(T.*[+-]\d\d)$/, '$1:00')
    .replace(/([+-]\d\d)(\d\d)$/, '$1:$2')
    .replace(/T[\d:.]+$/, '$&Z');

export function jsonToDateTime(value: unknown): Read<Date> {
  if (isAbsent(value) || value instanceof Date) return value as Read<Date>;
  if (typeof value !== 'string') throw new TypeError('Not a date');
  if (!isoDate.test(value.trim())) throw new TypeError('Invalid date format');
  const date = new Date(normalizeDate(value.trim()));
  if (Number.isNaN(date.getTime())) throw new RangeError('Time out of range');
  return date;
}

/** A day such as a birthday: the one that the text names, whatever time and zone stand behind it. */
export const jsonToDay = (value: unknown): Read<Date> =>
  typeof value === 'string' ? jsonToDateTime(value.trim().slice(0, 10) || null) : jsonToDateTime(value);

/** Money in hundredths, rounded: 7.5 gives 750. Null, a blank and a text that is no number give the default. */
export function jsonToScaledInt(value: unknown, defaultValue = 0, factor = 100): number | undefined {
  if (value === undefined) return undefined;
  return Number(value) === defaultValue ? defaultValue : (parseScaled(value, factor) ?? defaultValue);
}

/** A CSS colour from "#rgb", "#rrggbb", "#rrggbbaa", or a number or literal that holds alpha, red, green and blue. */
export function hexToColor(value: unknown): Read<string> {
  if (isAbsent(value)) return value;
  if (value === '' || (typeof value !== 'string' && typeof value !== 'number')) return null;
  if (typeof value === 'string' && /^#([0-9a-f]{3}|[0-9a-f]{6}|[0-9a-f]{8})$/i.test(value)) return value.toLowerCase();
  const number = Number(value);
  if (!Number.isInteger(number) || number < 0 || number > 0xffffffff) throw new TypeError('Not a colour');
  const digits = number.toString(16).padStart(8, '0');
  return `#${digits.slice(2)}${digits.startsWith('ff') ? '' : digits.slice(0, 2)}`;
}

export function jsonToTexts(value: unknown): string[] | undefined {
  if (value === undefined) return undefined;
  if (!Array.isArray(value)) throw new TypeError('Not a list');
  return value.map(String);
}
