import { type Row, table, text } from '../database/table';

/** One stored state. */
export const cacheEntries = table('cache', ['key'], {
  key: text(1, 255),
  value: text(),
});
/** How the keys of games' slugs begin: they tell at which games somebody has looked. */
export const GAME_SLUG = 'game-slug:';
export type CacheData = Row<typeof cacheEntries>;
