import { eq } from 'drizzle-orm';
import { cachedRows, memoizePerParent } from './reader';
import { seasons } from './season';

/** The season that a reply belongs to, with its rules. Undefined until the cache has it. */
export const cachedSeasonOf = memoizePerParent(
  (context) => cachedRows(context, seasons, (season) => eq(season.uuid, context.seasonUuid))[0],
);
