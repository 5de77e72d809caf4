// The kinds of values in requests and replies, and the forms that these can have.
import * as v from 'valibot';
import { mayHold } from './call';

type Fields = Parameters<typeof mayHold>[0];

export const text = v.string();
export const flag = v.boolean();
export const integer = v.pipe(v.number(), v.integer());

/** An id in a request. Refuses "undefined" and the like, which missing values become in a text, and "overall", the whole season. */
export const id = v.pipe(v.string(), v.nonEmpty(), v.notValues(['null', 'undefined', 'NaN', 'overall']));
/** A user's id and external id, joined with "-". */
export const userGlobalId = v.pipe(v.string(), v.regex(/^(?!undefined|null).+-(?!undefined|null).+$/));
export const instant = v.pipe(
  v.string(),
  v.regex(/^\d{4}-\d\d-\d\d([T ]\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)?)?$/, 'Not a date and time in ISO 8601'),
);

/** In a query, numbers and flags are texts. */
export const integerText = v.pipe(v.string(), v.regex(/^\d+$/));
export const numberText = v.pipe(v.string(), v.regex(/^-?\d+(\.\d+)?$/));
export const flagText = v.picklist(['true', 'false']);
export const joined = (item: v.GenericSchema<string>) =>
  v.pipe(
    v.string(),
    v.transform((list) => list.split('|')),
    v.array(item),
  );

/** Replies may write numbers and ids as texts, and ids as numbers. */
export const anyNumber = v.union([v.number(), numberText]);
export const anyId = v.union([v.number(), v.string()]);
/** A value that may be encrypted, and then is a text. */
export const maybeEncrypted = (plain: v.GenericSchema) => v.lazy((value) => (typeof value === 'string' ? text : plain));
/** A value for each of a user's teams. */
export const bySlot = (value: v.GenericSchema) =>
  v.record(v.pipe(v.string(), v.regex(/^slot_\d+$/)), v.nullable(value));
export const image = mayHold({ url: text });

/** A reply with one record: under its key, or bare. */
export const recordReply = (key: string, fields: Fields) => mayHold({ ...fields, [key]: mayHold(fields) });

/** A reply that can also be a bare list. */
export const listOr = (item: v.GenericSchema, otherwise: v.GenericSchema) =>
  v.lazy((reply) => (Array.isArray(reply) ? v.array(item) : otherwise));
export const listReply = (key: string, item: v.GenericSchema) => listOr(item, mayHold({ [key]: v.array(item) }));

/** For requests with several variants: the first one whose key was sent, or else `otherwise`. */
export const variantByKey = (variants: Fields, otherwise: v.GenericSchema) =>
  v.lazy((sent) => {
    const key = Object.keys(variants).find((name) => typeof sent === 'object' && sent !== null && name in sent);
    return key === undefined ? otherwise : variants[key]!;
  });
