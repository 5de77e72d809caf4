// How the contract of the back ends is written: a record for each call, of what it must be sent and what it may answer.
import * as v from 'valibot';

type Fields = Record<string, v.GenericSchema>;

interface CallContract {
  /** What may and must stand in the query; all values are texts, and a key that may come several times is a list. */
  query?: v.GenericSchema;
  /** What the body is. A call without one has none. */
  body?: v.GenericSchema;
  /** The headers that this call needs beyond those of every call of its back end, in small letters. */
  headers?: v.GenericSchema;
  /** What stands in a successful reply. */
  reply: v.GenericSchema;
  /** What stands in a refusal, where this call has its own way to refuse. */
  refusal?: v.GenericSchema;
}

/**
 * By method and path, like 'GET /:competition/:season/games'. The path begins behind the back end's host and namespace;
 * ':side(front|back)' takes these values only.
 */
export type Contract = Record<`${'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'} /${string}`, CallContract>;

/** These keys and no others; each has to come unless it is `v.optional`. */
export const exactly = <const Own extends Fields>(fields: Own) => v.strictObject(fields);

/** What a reply holds: it may leave out or empty any of these keys, and has no others. */
export const mayHold = (fields: Fields) =>
  v.strictObject(Object.fromEntries(Object.entries(fields).map(([key, schema]) => [key, v.nullish(schema)])));

/** A form with texts and files. */
export const formOf = (fields: Fields) =>
  v.pipe(
    v.instance(FormData),
    v.transform((form): Record<string, unknown> => Object.fromEntries(form)),
    exactly(fields),
  );

/** No body, or one without content. */
export const nothing = v.nullish(v.strictObject({}));
