// Keeps points up to date while a game period runs.
import { and, eq, inArray } from 'drizzle-orm';
import { select } from '../models/entities';
import { jsonToInt, objectOf } from '../models/json';
import { type LiveOptions, liveSlotsOf, liveStatsOf } from '../models/live-stats';
import { rosters } from '../models/roster';
import { allowNotFound } from '../shared/errors';
import { gameCalls } from './calls/game-calls';
import { ensureBoosters } from './ensure-cached';
import { fetchShared } from './fetch-and-store';
import type { SeasonScope } from './remote';
import type { Services } from './services';

/** The ids of teams that live scoring has just updated. Readers ignore the points that other replies have for them: those are older. */
export const liveRosters = new Set<string>();
let expiryTimer: ReturnType<typeof setTimeout> | undefined;

/** How long `liveRosters` are kept after the last live points, in milliseconds. */
const LIVE_MS = 60_000;

/** Resolves to the seconds until the next request, or null if the back end doesn't say. */
export async function fetchLiveScores(args: SeasonScope & LiveOptions, services: Services) {
  await ensureBoosters(services, args).catch(allowNotFound); // they multiply the points that come
  const reply = await fetchShared(services, gameCalls.liveScores(args));
  const slots = liveStatsOf(reply).flatMap(liveSlotsOf);
  const isLive = and(eq(rosters.gamePeriodId, args.gamePeriodId), inArray(rosters.slot, slots));
  const liveRows = await services.database.read(
    select('rosters', { ...args, ...services.user() }, { fields: ['id'], where: () => isLive }),
  );
  for (const { id } of liveRows) liveRosters.add(id);
  if (liveRows.length) {
    clearTimeout(expiryTimer);
    expiryTimer = setTimeout(() => liveRosters.clear(), LIVE_MS);
  }
  return jsonToInt(objectOf(objectOf(reply).live_stat).live_stats_polling_interval_seconds) ?? null;
}
