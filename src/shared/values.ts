// How values are stored in the cache: a conversion to and from it for each kind of value.

export type StoredValue = string | number | null;

interface Conversion<Value> {
  write: (value: Value) => StoredValue;
  /**
   * A reader of texts and one of numbers both fit a parameter of type `never`. Whoever calls
   * through this type has to cast.
   */
  read: (stored: never) => Value;
}

/**
 * Ties both directions to the same stored type, so a pair that writes numbers can't read texts.
 */
const conversion = <Value, Stored extends StoredValue>(
  write: (value: Value) => Stored,
  read: (stored: Stored) => Value,
) => ({ write, read }) satisfies Conversion<Value>;

const writeColor = (color: string) => {
  // Without its own alpha, a colour is opaque. Alpha moves to the front: "#e1060080" is stored as
  // "0x80E10600".
  const [, rgb = '', alpha = 'ff'] = /^#([0-9a-f]{6})([0-9a-f]{2})?$/i.exec(color) ?? [];
  if (!rgb) throw new TypeError(`Not a colour: ${color}`);
  return `0x${Number.parseInt(alpha + rgb, 16)
    .toString(16)
    .toUpperCase()}`;
};

/**
 * `Number` understands the "0x" prefix. Padding restores the zeros that `writeColor` loses when
 * alpha is below 10 in hexadecimal: "0xE10600" becomes "#e1060000".
 */
const readColor = (stored: string) => {
  const value = Number(stored);
  if (!Number.isInteger(value)) throw new TypeError(`Not a colour: ${stored}`);
  const digits = value.toString(16).padStart(8, '0');
  return `#${digits.slice(2)}${digits.startsWith('ff') ? '' : digits.slice(0, 2)}`;
};

const readNumber = (piece: string) => {
  const value = Number(piece);
  // `Number('')` is 0, so without the check for blanks, "1||2" would be read as 1, 0, 2.
  if (piece.trim() === '' || Number.isNaN(value)) throw new TypeError(`Not a number: ${piece}`);
  return value;
};

/** Texts and numbers need no conversion; these do. */
export const conversions = {
  flag: conversion<boolean, number>(
    (value) => (value ? 1 : 0),
    (stored) => stored !== 0,
  ),
  /** Whole seconds since 1970, fractions dropped. */
  instant: conversion<Date, number>(
    (value) => Math.trunc(value.getTime() / 1000),
    (stored) => new Date(stored * 1000),
  ),
  texts: conversion<readonly string[], string>(
    (value) => value.join('|'),
    (stored) => (stored === '' ? [] : stored.split('|')),
  ),
  numbers: conversion<readonly number[], string>(
    (value) => value.join('|'),
    (stored) => (stored === '' ? [] : stored.split('|').map(readNumber)),
  ),
  list: conversion<readonly unknown[], string>(
    (value) => (value.length ? JSON.stringify(value) : ''),
    (stored) => (stored === '' ? [] : JSON.parse(stored)),
  ),
  map: conversion<object, string>(
    (value) => JSON.stringify(value),
    (stored) => (stored === '' ? {} : JSON.parse(stored)),
  ),
  /** A CSS colour such as "#e10600"; the cache holds it as "0xFFE10600". */
  color: conversion<string, string>(writeColor, readColor),
};

export type Kind = keyof typeof conversions;

export function readValue(kind: Kind | undefined, stored: unknown): unknown {
  if (kind === undefined || stored === null) return stored;
  // Has to come before the conversion: `readColor` would turn an empty text into 0, and so into
  // "#00000000".
  if (kind === 'color' && stored === '') return null;
  return conversions[kind].read(stored as never);
}
