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

/**
 * What somebody has typed as it stands once they are done. A sign that groups thousands has three digits behind it: with one or two, it
 * was meant as the decimal one. So "20,50" is "20.50" in English.
 */
export const normalizeAmount = (text: string, { group, decimal }: Separators) =>
  text.replace(new RegExp(`[${group}](?=\\d{1,2}$)`), decimal);

/** An amount as a person typed it, in hundredths: "1,234.5" gives 123450. */
export const parseAmount = (text: string, separators: Separators) =>
  parseScaled(normalizeAmount(text, separators).replaceAll(separators.group, '').replace(separators.decimal, '.'));
