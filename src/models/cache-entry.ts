import { type Row, table, text } from '../database/table';

/** One stored state. */
export const cacheEntries = table('cache', ['key'], {
  key: text(1, 255),
  value: text(),
});
export type CacheData = Row<typeof cacheEntries>;
