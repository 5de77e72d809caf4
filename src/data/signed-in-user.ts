import { AdapterError } from '../shared/errors';
import type { Services } from './services';

/** The id of who is signed in, for what only a user can do. */
export function signedInUser({ session }: Services): string {
  if (session.userId === null) throw new AdapterError(401, 'Unauthorized');
  return session.userId;
}
