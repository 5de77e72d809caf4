// What replies are read with has to be in the cache before them: the rules of their season, and what its boosters are.
import { eq } from 'drizzle-orm';
import type { Select } from '../database/select';
import { select } from '../models/entities';
import type { seasons } from '../models/season';
import type { GameCall } from './calls/game-call';
import { gameCalls } from './calls/game-calls';
import { fetchList } from './fetch-list';
import type { SeasonScope } from './remote';
import type { Services } from './services';

/** Several screens want the same at once when the app starts; one request serves them all. */
const underWay = new WeakMap<Services, Map<string, Promise<unknown>>>();

async function ensure(services: Services, known: Select<unknown>, call: GameCall) {
  if ((await services.database.read(known)).length) return;
  const fetches = underWay.get(services) ?? new Map<string, Promise<unknown>>();
  underWay.set(services, fetches);
  const key = JSON.stringify([services.user().userId, call.scope, call.path]);
  const fetch = fetches.get(key) ?? fetchList(services, call).finally(() => fetches.delete(key));
  fetches.set(key, fetch);
  await fetch;
}

export function ensureSeason(services: Services, { competitionUuid, seasonUuid }: SeasonScope) {
  const season = { competitionUuid, seasonUuid };
  const where = (own: typeof seasons) => eq(own.uuid, seasonUuid);
  const known = select('seasons', { ...season, ...services.user() }, { fields: ['id'], where });
  return ensure(services, known, gameCalls.season(season));
}

/** Other people's teams name their boosters by ids; those of the signed-in user tell what they are. */
export async function ensureBoosters(services: Services, { competitionUuid, seasonUuid }: SeasonScope) {
  const season = { competitionUuid, seasonUuid };
  await ensureSeason(services, season);
  const { userId } = services.user();
  if (userId === null) return;
  const known = select('boosters', { ...season, userId }, { fields: ['id'], limit: 1 });
  await ensure(services, known, gameCalls.boosters(season));
}
