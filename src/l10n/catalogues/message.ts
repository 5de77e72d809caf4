// Makes texts of messages and values.
import { numberFormat } from '../number-format';

/** A text with {placeholders}, or two such texts of which a count chooses one. */
export type Message = string | { readonly one: string; readonly other: string };
export type Value = string | number;

type NamesIn<Text> = Text extends `${string}{${infer Name}}${infer Rest}` ? Name | NamesIn<Rest> : never;
export type Placeholders<M> = M extends { one: infer One; other: infer Other }
  ? NamesIn<One> | NamesIn<Other> | 'count'
  : NamesIn<M>;

const numberFormats = new Map<string, Intl.NumberFormat>();

/** A number as it stands inside a text of a language: thousands grouped, at most three decimals. */
function formatNumber(value: number, language: string): string {
  let format = numberFormats.get(language);
  if (!format) {
    format = numberFormat(language, { maximumFractionDigits: 3 });
    numberFormats.set(language, format);
  }
  return format.format(value);
}

/** The finished text. Numbers are written the way of the language; texts are inserted unchanged. */
export function formatMessage(message: Message, values: Record<string, Value | undefined>, language: string): string {
  // In all five languages the singular is for 1 and -1 only, which for French isn't the general rule of plurals.
  const isOne = values.count === 1 || values.count === -1;
  const text = typeof message === 'string' ? message : isOne ? message.one : message.other;
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) => {
    const value = values[name];
    return typeof value === 'number' ? formatNumber(value, language) : (value ?? placeholder);
  });
}
