import { AdapterError } from '../shared/errors';
import type { Services } from './services';

/**
 * The id of who is signed in, for what only a user can do. Whatever had to wait for an answer is sent after a second look, with who
 * began it: it may not go out in the name of somebody else.
 */
export function signedInUser({ session }: Services, begunBy = session.userId): string {
  if (session.userId === null || session.userId !== begunBy) throw new AdapterError(401, 'Unauthorized');
  return session.userId;
}
