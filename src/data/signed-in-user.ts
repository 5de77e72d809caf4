import { AdapterError } from '../shared/errors';
import type { Services } from './services';

/**
 * The id of the signed-in user; throws if there is none. After waiting for an answer, call it again with the first id as `begunBy`: it
 * also throws if another user has signed in, who must not send the first one's data.
 */
export function signedInUser({ session }: Services, begunBy = session.userId): string {
  if (session.userId === null || session.userId !== begunBy) throw new AdapterError(401, 'Unauthorized');
  return session.userId;
}
