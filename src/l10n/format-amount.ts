// What an amount field shows while someone types: thousands grouped, the fraction as it was typed.
import type { Formats } from './format';

/** Refuses what makes no amount by giving back what stood there `before`. A third decimal is dropped. */
export function formatAmountInput(typed: string, before: string, { separators, formatDecimal }: Formats): string {
  const plain = typed.replaceAll(separators.group, '').trim();
  const [whole = '', fraction, ...rest] = plain.split(separators.decimal);
  if (plain === '') return '';
  if (rest.length || /\D/.test(whole + (fraction ?? ''))) return before;
  const shown = formatDecimal(BigInt(whole));
  return fraction === undefined ? shown : shown + separators.decimal + fraction.slice(0, 2);
}
