// Deletes a user's data from the cache after a sign-out. The season, its players and unrelated public games are kept.
import { eq, like, or, sql } from 'drizzle-orm';
import type { AnyTable } from '../database/table';
import { accounts } from '../models/account';
import { cacheEntries, GAME_SLUG } from '../models/cache-entry';
import { entities, select, tables } from '../models/entities';
import { games } from '../models/game';
import { gameEntries } from '../models/game-entry';
import { sessions } from '../models/session';
import { users } from '../models/user';
import type { Services } from './services';
import type { SessionState } from './session';

/** Tables without personal data, but for the user's own games and their slugs. */
const sharedTables = new Set<AnyTable>(
  (
    [
      'cacheEntries',
      'circuits',
      'competitions',
      'constructorPlayerProfiles',
      'countries',
      'driverPlayerProfiles',
      'events',
      'fixtures',
      'gamePeriods',
      'gamePeriodStats',
      'games',
      'images',
      'liveScores',
      'pitchPositions',
      'players',
      'playerSentimentCharts',
      'seasons',
      'standings',
      'teams',
    ] as const
  ).map((name) => entities[name].table),
);

const personalTables = tables.filter((table) => !sharedTables.has(table));

const isOwnGame = or(eq(games.isPublic, false), sql`${games.id} in (select ${gameEntries.gameId} from ${gameEntries})`);

const userTables = new Set<AnyTable>([accounts, sessions, users]);

/** The column with the user's id, if there is one. */
const ownerOf = (table: AnyTable) => table.userId ?? table.accountId ?? (userTables.has(table) ? table.id : undefined);

const signedInUsers = select('sessions', { userId: null }, { fields: ['id', 'expireAt'] });

type EndedSession = Pick<SessionState, 'id' | 'expireAt'>;

/**
 * Deletes the rows of a user who has signed out. Every tab does so, since each may have written a late answer. A tab that was frozen
 * meanwhile leaves the rows of another user, or of the same user's next session.
 */
export const forgetUser = ({ database, session }: Services, { id, expireAt }: EndedSession) =>
  database.forget((write) => {
    if (id === null || session.userId === id) return; // signed in again
    const knownSessions = write.rows(signedInUsers);
    // Signed in again in another tab, which this one doesn't know yet. The end of that session deletes the rows.
    if (knownSessions.some((user) => user.id === id && Number(user.expireAt) > Number(expireAt))) return;
    const isOnlyUser = session.userId === null && knownSessions.every((user) => user.id === id);
    if (isOnlyUser) {
      write.clear(games, or(isOwnGame, eq(games.creatorId, id)));
      write.clear(cacheEntries, like(cacheEntries.key, `${GAME_SLUG}%`));
    }
    for (const table of personalTables) {
      const owner = ownerOf(table);
      if (isOnlyUser) write.clear(table);
      else if (owner) write.clear(table, eq(owner, id));
    }
  });

/** For the start of the app, which may have been closed before `forgetUser` was done. */
export async function forgetLastUser(services: Services) {
  const [lastUser] = await services.database.read(signedInUsers);
  await services.session.load(); // a user may have signed in in another tab
  if (lastUser && services.session.userId === null) await forgetUser(services, lastUser);
}
