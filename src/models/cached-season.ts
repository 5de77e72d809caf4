import { eq } from 'drizzle-orm';
import { cachedRows, memoizePerReply } from './reader';
import { seasons } from './season';

/** The season that a reply belongs to, with its rules; absent as long as the cache doesn't hold it. */
export const seasonOfReply = memoizePerReply(
  (context) => cachedRows(context, seasons, (own) => eq(own.uuid, context.seasonUuid))[0],
);
