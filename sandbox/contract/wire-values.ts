// How single values are spelled: in queries, where all of them are texts, and in replies, which may be read leniently.
import * as v from 'valibot';

export const nonEmpty = v.pipe(v.string(), v.nonEmpty());
/** A game period in a query. What is asked about the whole season has none. */
export const periodId = v.pipe(nonEmpty, v.notValue('overall'));
export const wholeNumber = v.pipe(v.string(), v.digits());
export const decimalNumber = v.pipe(v.string(), v.decimal());

export const text = v.string();
export const flag = v.boolean();
export const integer = v.pipe(v.number(), v.integer());
/** Scores, counts and amounts come as numbers or as texts. */
export const numeric = v.union([v.number(), decimalNumber]);
/** Ids, and whatever else may come as a text or as a number. */
export const id = v.union([v.string(), v.number()]);
export const instant = v.pipe(v.string(), v.regex(/^\d{4}-\d\d-\d\d([T ]\d\d:\d\d.*)?$/));
/** '#rrggbb', the same with an alpha at its end, or the colour's number. */
export const colour = v.union([v.pipe(v.string(), v.regex(/^(#([\da-f]{6}|[\da-f]{8})|0x[\da-f]+|\d+)?$/i)), integer]);

/** What the back end may send enciphered: the value itself, or a text that only the app can read. */
export const enciphered = (plain: v.GenericSchema) => v.lazy((value) => (typeof value === 'string' ? text : plain));
