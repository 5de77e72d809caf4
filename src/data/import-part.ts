// Fetches a part of the worker: `await importPart(() => import('./later-data'))`. It is a request like any other, and may be tried again.
import { refetchScripts } from '../platform/fresh-files';
import { RETRY_AT_ONCE, withRetries } from '../platform/with-retries';
import { AdapterError, failureCodes } from '../shared/errors';

export async function importPart<Part>(load: () => Promise<Part>): Promise<Part> {
  try {
    return await withRetries(load, RETRY_AT_ONCE);
  } catch (error) {
    if (error instanceof SyntaxError) await endWorker(error);
    throw new AdapterError(failureCodes.noAnswer, String(error));
  }
}

/** A script that can't be run stays so for this worker. An error that nobody catches ends it, and the page starts another. */
async function endWorker(error: Error) {
  await refetchScripts();
  setTimeout(() => {
    throw error;
  });
}
