// Fetches what the worker doesn't begin with.
import { AdapterError, failureCodes } from '../shared/errors';

/** It is a request like any other, and may be tried again. */
export const loadLater = () =>
  import('./later-data').catch((error) => {
    throw new AdapterError(failureCodes.noAnswer, String(error));
  });
