// What an amount field shows while the user types: thousands grouped, the fraction as it was typed.
import type { Formats } from './format';

/** Whether the character at `index` is new: the text was `before` until now. */
function isNewAt(index: number, text: string, before: string): boolean {
  let start = 0;
  while (start < before.length && text[start] === before[start]) start++;
  let end = 0;
  while (end < before.length - start && text.at(-1 - end) === before.at(-1 - end)) end++;
  return index >= start && index < text.length - end;
}

/**
 * Returns `before` if the text is no amount. Drops a third decimal. Users may type the decimal sign of another language, which groups
 * thousands in this one: it stays as it was typed until three digits follow it.
 */
export function formatAmountInput(typed: string, before: string, { separators, formatDecimal }: Formats): string {
  const { group, decimal } = separators;
  const text = typed.trim().replace(/[.,]/g, (sign) => (sign === group ? sign : decimal));
  const hasShortGroup = (one: string) => new RegExp(`[${group}]\\d{0,2}$`).test(one);
  const usesGroupAsDecimal =
    hasShortGroup(text) && (hasShortGroup(before) || isNewAt(text.lastIndexOf(group), text, before));
  const decimalSign = usesGroupAsDecimal ? group : decimal;
  const decimalIndex = text.lastIndexOf(decimalSign);
  const whole = (decimalIndex < 0 ? text : text.slice(0, decimalIndex)).replaceAll(group, '');
  const fraction = decimalIndex < 0 ? '' : text.slice(decimalIndex + 1);
  if (text === '') return '';
  if (/\D/.test(whole + fraction)) return before;
  return formatDecimal(BigInt(whole)) + (decimalIndex < 0 ? '' : decimalSign + fraction.slice(0, 2));
}

/** The cursor's position in the formatted text: it stays before the same digits. */
export function cursorIn(shown: string, typed: string, cursor: number, { separators }: Formats): number {
  const rest = (text: string, from: number) => text.slice(from).replaceAll(separators.group, '');
  if (cursor === typed.length) return shown.length;
  const positions = [...shown].flatMap((_, position) =>
    rest(shown, position) === rest(typed, cursor) ? [position] : [],
  );
  return positions.find((position) => shown[position - 1] === typed[cursor - 1]) ?? positions[0] ?? shown.length;
}
