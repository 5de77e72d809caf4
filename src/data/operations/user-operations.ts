// The user's profile in the game, and their favourites.
import { eq } from 'drizzle-orm';
import { select } from '../../models/entities';
import { favouritePlayers, favouriteTeamBody } from '../../models/favourite';
import { objectsOf } from '../../models/json';
import { type UserChange, userBody, users } from '../../models/user';
import { isNotFound } from '../../shared/errors';
import { itemsOf } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { type AlsoWrite, storeReply } from '../fetch-and-store';
import { favouriteReads } from '../reads/favourite-reads';
import { fetchOwnEntries } from '../reads/game-reads';
import { loadCacheFirst } from '../reads/read';
import { fetchGameUser } from '../reads/user-reads';
import type { SeasonScope } from '../remote';
import { fetchInBackground, save } from '../save';
import type { Services } from '../services';
import { operation } from './operation';

/** The country and favourite team also decide which leagues the user is in. */
const refetchUser = (season: SeasonScope, services: Services) =>
  fetchInBackground(services, fetchGameUser(season, services), fetchOwnEntries(season, services));

/** The back end's id for the user's favourite team. */
const CURRENT = 'current';

/**
 * Each change is sent through `save` first; a failure rejects the operation before any later step,
 * except that unfollowing accepts a "not found".
 */
export const userOperations = {
  followPlayer: operation(async ({ playerId, ...season }: SeasonScope & { playerId: string }, services) => {
    await save(services, gameCalls.followPlayer({ ...season, playerId }));
  }),
  unfollowPlayer: operation(async ({ id, ...season }: SeasonScope & { id: string }, services) => {
    const call = gameCalls.unfollowPlayer({ ...season, id });
    // Shared by both paths below, so the local row goes whether the back end deletes the favourite
    // now or no longer has it.
    const forget: AlsoWrite = (write, context) => write.delete(favouritePlayers, context, eq(favouritePlayers.id, id));
    await save(services, call, forget).catch((error) => {
      if (!isNotFound(error)) throw error;
      // Handled like a successful answer without a body: the row is deleted and the caller sees no
      // error.
      return storeReply(services, call, undefined, forget); // it was deleted before
    });
  }),
  saveGameUser: operation(async ({ user, ...season }: SeasonScope & { user: UserChange }, services) => {
    await save(services, gameCalls.saveUser({ ...season, id: user.id, body: userBody(user) }));
    // Not awaited: the operation resolves once the change is saved, while the user and their
    // entries may still be on their way.
    refetchUser(season, services);
  }),
  optInToTeam: operation(async (team: SeasonScope & { id: string; slug: string }, services) => {
    await save(services, gameCalls.optInToTeam(team));
  }),
  saveFavouriteTeam: operation(async ({ teamId, ...season }: SeasonScope & { teamId: string }, services) => {
    // Whether a favourite exists decides the id of the call below, so this has to come before the
    // save.
    const favourite = await loadCacheFirst(favouriteReads.favouriteTeam, season, services);
    const body = favouriteTeamBody({ teamId });
    // Without an earlier favourite the id is undefined; otherwise it is `CURRENT`, not the id of
    // the stored row.
    const call = gameCalls.saveFavouriteTeam({ ...season, id: favourite && CURRENT, body });
    // The answer may lack the accepted team.
    const items = (reply: unknown) => [
      { id: favourite?.id ?? CURRENT, ...body, ...objectsOf(itemsOf(call, reply))[0] },
    ];
    // These items replace those of the call. In the merged object later parts win: fields of the
    // reply override the body, and the id falls back to the earlier favourite's, then to
    // `CURRENT`.
    await save(services, { ...call, items });
    refetchUser(season, services);
  }),
  /** Adds a favourite competition, or removes it. */
  markCompetition: operation(async ({ uuid, isFavourite }: { uuid: string; isFavourite: boolean }, services) => {
    const call = isFavourite ? gameCalls.addFavouriteCompetition : gameCalls.removeFavouriteCompetition;
    // The list is read and written in the same callback, after the answer. A list read before the
    // request could undo another change: if "first" and "second" were both added to a copy of
    // ["old"], the later write would drop one of them.
    await save(services, call(uuid), (write, context) => {
      const [user] = write.rows(select('users', context, { where: ({ id }) => eq(id, context.userId ?? '') })); // may have changed meanwhile
      // Taking the competition out first serves both cases: adding "a" to ["a", "b"] gives ["b",
      // "a"] without a duplicate, and removing it gives ["b"].
      const others = user?.favouriteCompetitions.filter((one) => one !== uuid) ?? [];
      // Without a stored user nothing is written, as there is no row to extend.
      if (user) write.put(users, { ...user, favouriteCompetitions: isFavourite ? [...others, uuid] : others });
    });
  }),
};
