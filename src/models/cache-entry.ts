import { type Row, table, text } from '../database/table';

/** Single values by key, such as the id of the game that has a slug. */
export const cacheEntries = table('cache', ['key'], {
  key: text(1, 255),
  value: text(),
});
/** The prefix of the keys for slugs. These show which games a user has opened, so they are deleted with the user's data. */
export const GAME_SLUG = 'game-slug:';
export type CacheData = Row<typeof cacheEntries>;
