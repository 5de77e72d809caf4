// What the reads and operations of the worker stand on.
import type { Database } from '../database/database';
import type { QueryContext } from '../database/select';
import type { AppSettings } from '../shared/settings';
import type { RemoteClient } from './remote';

export interface Services {
  settings: AppSettings;
  database: Database;
  remote: RemoteClient;
  /** Who is signed in now. Ask each time: nothing may keep the user of an earlier call. */
  user(): QueryContext;
  /** A value that the back end may have enciphered, as plain text. */
  plain(value: unknown): unknown;
}
