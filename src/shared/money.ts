// Money and prices are whole numbers of hundredths. Decimals become one here, always by rounding: 19.99 × 100 is
// 1998.9999999999998 for a computer.

/** How a language writes a number. */
export interface Separators {
  group: string;
  decimal: string;
}

/** A back end's decimal, a number or a text, times `scale`. Halves are rounded away from zero. Undefined if it isn't a number. */
export function parseScaled(value: unknown, scale = 100): number | undefined {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  if (typeof number !== 'number' || !Number.isFinite(number)) return undefined;
  // The factor makes up for floating-point errors: 1.005 × 100 is 100.49999999999999. "+ 0" turns -0 into 0.
  const scaled = Math.abs(number * scale) * (1 + 4 * Number.EPSILON);
  return Math.sign(number) * Math.round(scaled) + 0;
}

/**
 * Corrects a typed amount: a separator of thousands with only one or two digits behind it was meant as the decimal one. So "20,50"
 * becomes "20.50" in English.
 */
export const normalizeAmount = (text: string, { group, decimal }: Separators) =>
  text.replace(new RegExp(`[${group}](?=\\d{1,2}$)`), decimal);

/** An amount as a person typed it, in hundredths: "1,234.5" gives 123450. */
export const parseAmount = (text: string, separators: Separators) =>
  parseScaled(normalizeAmount(text, separators).replaceAll(separators.group, '').replace(separators.decimal, '.'));
