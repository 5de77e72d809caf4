// Fetches from the game back end, and writes replies to the cache.
import type { Transaction } from '../database/database';
import type { SeasonContext } from '../database/scope';
import { isObject } from '../models/json';
import { type ReadContext, readAll, readAndReplace, readOne, type Write } from '../models/reader';
import { type GameCall, itemsOf } from './calls/game-call';
import { collectMalformedItems } from './malformed-items';
import { CipherMissing } from './protected-values';
import { pathText } from './remote';
import type { Services } from './services';
import { readContext, storeRows } from './store-rows';

export type AlsoWrite = (write: Transaction, context: SeasonContext) => void;

/** For each address, the number of the request whose reply was written last. */
const written = new Map<string, number>();
let lastRequest = 0;

/**
 * Fetches a list or a single item, writes its rows and resolves to the reply. Undefined, with nothing written, if nothing is new, the user
 * has changed, or a newer request was faster.
 */
export async function fetchAndStore(services: Services, call: GameCall, alsoWrite?: AlsoWrite): Promise<unknown> {
  const { userId } = services.user();
  const request = ++lastRequest;
  const { body } = await services.remote.send(call);
  const address = JSON.stringify([call.scope, call.path, call.query]);
  const isLate = services.user().userId !== userId || (written.get(address) ?? 0) > request;
  if (body === undefined || isLate) return undefined;
  written.set(address, request);
  await storeReply(services, call, body, alsoWrite);
  return body;
}

const inFlight = new WeakMap<Services, Map<string, Promise<unknown>>>();

/**
 * Like `fetchAndStore`, but shares a request that is under way, for several screens that open at once. That is safe after a save, too:
 * `RemoteClient` repeats a read that was under way when a change was accepted.
 */
export function fetchShared(services: Services, call: GameCall): Promise<unknown> {
  const fetches = inFlight.get(services) ?? new Map<string, Promise<unknown>>();
  inFlight.set(services, fetches);
  const key = JSON.stringify([services.user().userId, call.scope, call.path, call.query]);
  const fetch = fetches.get(key) ?? fetchAndStore(services, call).finally(() => fetches.delete(key));
  fetches.set(key, fetch);
  return fetch;
}

/** Writes the rows of a reply, and what `alsoWrite` adds, in one transaction. */
export async function storeReply(
  services: Services,
  call: GameCall,
  reply: unknown,
  alsoWrite?: AlsoWrite,
): Promise<void> {
  const { userId } = services.user();
  try {
    await writeReply(services, userId, call, reply, alsoWrite);
  } catch (error) {
    if (!(error instanceof CipherMissing)) throw error;
    await error.ready;
    await writeReply(services, userId, call, reply, alsoWrite);
  }
}

async function writeReply(
  services: Services,
  userId: string | null,
  call: GameCall,
  reply: unknown,
  alsoWrite?: AlsoWrite,
) {
  const { replyKey = 'data' } = call;
  const malformed = collectMalformedItems(services.report, pathText(call));
  await services.database.transaction((write) => {
    if (services.user().userId !== userId) return; // the user has changed meanwhile
    const parent = isObject(reply) ? reply : { [replyKey]: reply };
    const context = readContext(services, write, malformed.onMalformedItem, { ...call, parent });
    storeRows(write, readReply(call, reply, context), context);
    alsoWrite?.(write, context);
  });
  malformed.report();
}

function readReply(call: GameCall, reply: unknown, context: ReadContext): Write[] {
  const { reader, isOne, replace } = call;
  const items = reader && itemsOf(call, reply);
  if (!items) return [];
  if (isOne) return [...items.flatMap((item) => readOne(reader, item, context)), ...(replace ? [replace] : [])];
  return replace
    ? readAndReplace(reader, items, context, context.parent, replace)
    : readAll(reader, items, context, context.parent);
}
