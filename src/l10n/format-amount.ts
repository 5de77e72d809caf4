// What an amount field shows while the user types: thousands grouped, the fraction as it was typed.
import type { Formats } from './format';

/** Whether the character at `place` was typed after `before`. */
function isNewAt(place: number, text: string, before: string): boolean {
  let start = 0;
  while (start < before.length && text[start] === before[start]) start++;
  let end = 0;
  while (end < before.length - start && text.at(-1 - end) === before.at(-1 - end)) end++;
  return place >= start && place < text.length - end;
}

/**
 * Returns `before` if the text is no amount. Drops a third decimal. Users may type the decimal sign of another language, which groups
 * thousands in this one: it stays as it was typed until three digits follow it.
 */
export function formatAmountInput(typed: string, before: string, { separators, formatDecimal }: Formats): string {
  const { group, decimal } = separators;
  const text = typed.trim().replace(/[.,]/g, (sign) => (sign === group ? sign : decimal));
  const isOpen = (one: string) => new RegExp(`[${group}]\\d{0,2}$`).test(one);
  const isTyped = isOpen(text) && (isOpen(before) || isNewAt(text.lastIndexOf(group), text, before));
  const sign = isTyped ? group : decimal;
  const end = text.lastIndexOf(sign);
  const whole = (end < 0 ? text : text.slice(0, end)).replaceAll(group, '');
  const fraction = end < 0 ? '' : text.slice(end + 1);
  if (text === '') return '';
  if (/\D/.test(whole + fraction)) return before;
  return formatDecimal(BigInt(whole)) + (end < 0 ? '' : sign + fraction.slice(0, 2));
}

/** The cursor's position in the formatted text: it stays before the same digits. */
export function cursorIn(shown: string, typed: string, cursor: number, { separators }: Formats): number {
  const rest = (text: string, from: number) => text.slice(from).replaceAll(separators.group, '');
  if (cursor === typed.length) return shown.length;
  const places = [...shown].flatMap((_, place) => (rest(shown, place) === rest(typed, cursor) ? [place] : []));
  return places.find((place) => shown[place - 1] === typed[cursor - 1]) ?? places[0] ?? shown.length;
}
