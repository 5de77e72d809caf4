// Sends what a user did. Once the back end has accepted it, nothing that follows makes it a failure.
import type { GameCall } from './calls/game-call';
import { type Also, storeReply } from './fetch-list';
import type { Services } from './services';

/** Sends a save, then writes the rows of its reply and what `also` adds. Gives the reply. */
export async function save(services: Services, call: GameCall, also?: Also): Promise<unknown> {
  const { userId } = services.user();
  const { body = call.body } = await services.remote.send(call);
  if (services.user().userId === userId) await storeReply(services, call, body, also).catch(services.report);
  return body;
}

/** Fetches what a save has changed elsewhere. Nobody waits for it. */
export function thenFetch(services: Services, ...fetches: Promise<unknown>[]) {
  for (const fetch of fetches) fetch.catch(services.report);
}
