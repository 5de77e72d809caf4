// The signed-in user's profile in the game, and their settings.
import { eq, type SQL, sql } from 'drizzle-orm';
import { from } from '../../database/scope';
import { select } from '../../models/entities';
import { rosterSlots } from '../../models/roster-slot';
import { isNotFound } from '../../shared/errors';
import { firstGameCalls } from '../calls/first-game-calls';
import { fetchAndStore, fetchShared } from '../fetch-and-store';
import type { SeasonScope } from '../remote';
import type { Services } from '../services';
import { loadCacheFirst, read } from './read';

export async function fetchGameUser(season: SeasonScope, services: Services) {
  if (services.user().userId === null) return;
  const [user, userInSeason] = [firstGameCalls.currentUser(), firstGameCalls.userInSeason(season)];
  await Promise.all([fetchAndStore(services, user), fetchAndStore(services, userInSeason)]);
}

/** No settings are sent before this has succeeded: a save replaces all that the back end has. */
export async function fetchSettings(season: SeasonScope, services: Services) {
  const { userId } = services.user();
  if (userId === null) return;
  await fetchShared(services, firstGameCalls.settings(season)).catch((error: unknown) => {
    if (!isNotFound(error)) throw error; // the user has none yet
  });
  services.settingsUpload.markFetched(userId);
}

export const userReads = {
  /** The game's user, with the number of team slots in use this season. */
  gameUser: read({
    rows: (_: SeasonScope, context) => {
      const teamsCount: SQL<number> = sql`(select count(*) ${from(rosterSlots, context)})`;
      return select('users', context, {
        extras: () => ({ teamsCount }),
        where: (user) => eq(user.id, context.userId ?? ''),
        limit: 1,
      });
    },
    fetch: fetchGameUser,
  }),

  /** What the user has set or seen, by key. */
  settings: read({
    rows: (_: SeasonScope, context) => select('settings', context),
    fetch: fetchSettings,
  }),
};

export const loadGameUser = (season: SeasonScope, services: Services) =>
  loadCacheFirst(userReads.gameUser, season, services);
