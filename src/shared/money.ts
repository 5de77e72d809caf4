// Money and prices are whole numbers of hundredths. Decimals become one here, always by rounding: 19.99 × 100 is
// 1998.9999999999998 for a computer.

/** How a language writes a number. */
export interface Separators {
  group: string;
  decimal: string;
}

/** A decimal of a server, as a number or a text, times `scale`; halves go away from zero. Nothing when it isn't a number. */
export function parseScaled(value: unknown, scale = 100): number | undefined {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  if (typeof number !== 'number' || !Number.isFinite(number)) return undefined;
  // A hair more makes up for what the computer loses: 1.005 × 100 is 100.49999999999999. "+ 0" makes a 0 of -0.
  const scaled = Math.abs(number * scale) * (1 + 4 * Number.EPSILON);
  return Math.sign(number) * Math.round(scaled) + 0;
}

/** An amount as a person typed it, in hundredths: "1,234.5" gives 123450. */
export const parseAmount = (text: string, { group, decimal }: Separators) =>
  parseScaled(text.replaceAll(group, '').replace(decimal, '.'));
