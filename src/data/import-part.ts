// Loads a part of the worker: `await importPart(() => import('./later-data'))`. A failure can be retried, like an unanswered request.
import { refetchScripts } from '../platform/fresh-files';
import { SINGLE_RETRY, withRetries } from '../platform/with-retries';
import { AdapterError, failureCodes } from '../shared/errors';

export async function importPart<Part>(load: () => Promise<Part>): Promise<Part> {
  try {
    return await withRetries(load, SINGLE_RETRY);
  } catch (error) {
    if (error instanceof SyntaxError) await endWorker(error);
    throw new AdapterError(failureCodes.noAnswer, String(error));
  }
}

/** A worker never reloads a broken script. After an uncaught error, the page replaces the worker. */
async function endWorker(error: Error) {
  await refetchScripts();
  setTimeout(() => {
    throw error;
  });
}
