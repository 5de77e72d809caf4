// Sends changes. Once the back end has accepted one, later errors don't make it fail.
import type { GameCall } from './calls/game-call';
import { type AlsoWrite, storeReply } from './fetch-and-store';
import type { Services } from './services';

/** Sends a change, then writes the rows of the reply and what `alsoWrite` adds. Resolves to the reply. */
export async function save(services: Services, call: GameCall, alsoWrite?: AlsoWrite): Promise<unknown> {
  const { userId } = services.user();
  const { body = call.body } = await services.remote.send(call);
  if (services.user().userId === userId) await storeReply(services, call, body, alsoWrite).catch(services.report);
  return body;
}

/** For fetches of what a save has changed elsewhere: they go on in the background, and errors are only reported. */
export function fetchInBackground(services: Services, ...fetches: Promise<unknown>[]) {
  for (const fetch of fetches) fetch.catch(services.report);
}
