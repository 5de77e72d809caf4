// The kinds of values that calls and replies are made of.
import * as v from 'valibot';

export const text = v.string();
export const flag = v.boolean();

export const instant = v.pipe(
  v.string(),
  v.regex(/^\d{4}-\d\d-\d\d([T ]\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)?)?$/, 'Not a date and time in ISO 8601'),
);

/** What stands in a query is text, whatever it means. */
export const wholeText = v.pipe(v.string(), v.regex(/^\d+$/));
export const numberText = v.pipe(v.string(), v.regex(/^-?\d+(\.\d+)?$/));
export const flagText = v.picklist(['true', 'false']);

/** Replies may write numbers and ids as texts, and ids as numbers. */
export const anyNumber = v.union([v.number(), numberText]);
export const anyId = v.union([v.number(), v.string()]);
