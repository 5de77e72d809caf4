// What an amount field shows while someone types: thousands grouped, the fraction as it was typed.
import { type Formats, separatorsOf } from './format';

/** Phones offer one key for decimals: that of their own language, which may not be the app's. */
const decimalKey = separatorsOf(new Intl.NumberFormat()).decimal;

/** Refuses what makes no amount by giving back what stood there `before`. A third decimal is dropped. */
export function formatAmountInput(typed: string, before: string, formats: Formats, key = decimalKey): string {
  const { separators, formatDecimal } = formats;
  const text = typed === before + key ? before + separators.decimal : typed;
  const plain = text.replaceAll(separators.group, '').trim();
  const [whole = '', fraction, ...rest] = plain.split(separators.decimal);
  if (plain === '') return '';
  if (rest.length || /\D/.test(whole + (fraction ?? ''))) return before;
  const shown = formatDecimal(BigInt(whole));
  return fraction === undefined ? shown : shown + separators.decimal + fraction.slice(0, 2);
}
