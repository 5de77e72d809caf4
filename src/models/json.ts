// Reads single values of a back end's JSON, leniently: numbers may come as text, money as decimals, colours as hex text.
// A value that wasn't sent stays `undefined`, so that the stored one isn't overwritten; null and 0 are values.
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

/** Like `flatMap`, but keeps items that are no objects, so that the reader of the result can report them. */
export const flatMapObjects = (list: unknown, toItems: (item: JsonObject) => readonly unknown[]): unknown[] =>
  itemsIn(list).flatMap((item) => (isObject(item) ? toItems(item) : [item]));

/** Adds the fields of `common` to each object of a list. */
export const extendEach = (list: unknown, common: JsonObject): unknown[] =>
  flatMapObjects(list, (item) => [{ ...item, ...common }]);

/** Applies `read`, unless the value is undefined because it wasn't sent. */
export const ifSent = <Value>(value: unknown, read: (value: unknown) => Value): Value | undefined =>
  value === undefined ? undefined : read(value);

/** The field as text. Throws if it is missing or null. */
export function requiredText(item: JsonObject, key: string): string {
  const value = item[key];
  if (isAbsent(value) || typeof value === 'object') throw new TypeError(`The item has no "${key}"`);
  return String(value);
}

export function jsonToString(value: unknown): Read<string> {
  return isAbsent(value) ? value : String(value);
}

/** For a text that is never null: null counts as not sent. */
export const jsonToNonNullString = (value: unknown): string | undefined => jsonToString(value) ?? undefined;

/** The address of a picture, which comes as a text or as the "url" of an object. Null for anything else. */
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

/** A whole number: decimals are dropped. Null gives the default. */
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

/** Accepts true, "true" and 1; false, "false" and 0. */
export function jsonToBoolean(value: unknown): boolean | undefined {
  if (isAbsent(value)) return undefined;
  const flag = flags.get(value);
  if (flag === undefined) throw new TypeError('Neither true nor false');
  return flag;
}

const isoDate = /^[+-]?\d{4,6}-\d\d-\d\d([T ]\d\d(:?\d\d(:?\d\d([.,]\d+)?)?)?\s*(Z|UTC|[+-]\d\d(:?\d\d)?)?)?$/i;

/** Changes a date to the form that every browser can parse: "2026-03-10T12:00:00+02:00". A time without a zone is in UTC. */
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

/** A day such as a birthday: the date in the text, whatever time and time zone follow it. */
export const jsonToDay = (value: unknown): Read<Date> =>
  typeof value === 'string' ? jsonToDateTime(value.trim().slice(0, 10) || null) : jsonToDateTime(value);

/**
 * Money in hundredths, rounded: 7.5 gives 750. Null, a blank and a text that is no number give the default. A value that equals the
 * default isn't multiplied: -1 for an unknown amount stays -1.
 */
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
