import { eq } from 'drizzle-orm';
import { cachedRows, onceForReply } from './reader';
import { seasons } from './season';

/** The season that a reply belongs to, with its rules; absent as long as the cache doesn't hold it. */
export const seasonOfReply = onceForReply(
  (context) => cachedRows(context, seasons, (own) => eq(own.uuid, context.seasonUuid))[0],
);
