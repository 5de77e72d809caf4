// The back end joins both ids of a user into one: "u12-34".
import { type JsonObject, jsonToString } from './json';

/** The user's id and the external one; an id without a dash serves as both. */
export function readUserGlobalId({ user_global_id: globalId, user_id: id }: JsonObject) {
  const parts = jsonToString(globalId ?? id)?.split('-') ?? [];
  return { userId: parts[0], userExternalId: parts.at(-1) };
}
