// The back ends' contract: for each call, what its request must have, and its reply may have.
import * as v from 'valibot';

type Fields = Record<string, v.GenericSchema>;

interface CallContract {
  /** Values are texts, or lists of texts for keys that can be repeated. */
  query?: v.GenericSchema;
  /** Undefined for a call without a body. */
  body?: v.GenericSchema;
  /** Headers that only this call needs, in small letters. */
  headers?: v.GenericSchema;
  /** The body of a successful reply. */
  reply: v.GenericSchema;
  /** The body of a refusal, if this call has refusals of its own. */
  refusal?: v.GenericSchema;
}

/**
 * By method and path, like 'GET /:competition/:season/games'. The path begins after the back end's host and namespace.
 * ':side(front|back)' allows only these values.
 */
export type Contract = Record<`${'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'} /${string}`, CallContract>;

/** These keys and no others. Each is required unless it is `v.optional` or `v.nullish`. */
export const exactly = <const Shape extends Fields>(fields: Shape) => v.strictObject(fields);

/** For replies: any of these keys may be missing or null, and there are no others. */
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
