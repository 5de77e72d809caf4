// What the reads and operations of the worker stand on.
import type { Database } from '../database/database';
import type { QueryContext } from '../database/scope';
import type { AppSettings } from '../shared/settings';
import type { AccountClient } from './account-client';
import type { RemoteClient } from './remote';
import type { SessionStore } from './session';
import type { SettingsUpload } from './settings-upload';

export interface Services {
  settings: AppSettings;
  database: Database;
  session: SessionStore;
  /** The game back end. */
  remote: RemoteClient;
  /** The account service. */
  account: AccountClient;
  settingsUpload: SettingsUpload;
  /** Who is signed in now. Ask each time: nothing may keep the user of an earlier call. */
  user(): QueryContext;
  /** A value that the back end may have enciphered, as plain text. */
  decrypt(value: unknown): unknown;
  /** Tells of a failure that nobody waits for. */
  report(error: unknown): void;
}
