// The back end joins both ids of a user into one: "u12-34".
import { type JsonObject, jsonToString } from './json';

/** The user's id and the external one; an id without a dash serves as both. */
export function readUserGlobalId({ user_global_id: both, user_id: one }: JsonObject) {
  const parts = jsonToString(both ?? one)?.split('-') ?? [];
  return { userId: parts[0], userExternalId: parts.at(-1) };
}
