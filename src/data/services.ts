// What the worker's reads and operations have to work with.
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
  /** The user who is signed in now. Call it each time: the user may have changed since. */
  user(): QueryContext;
  /** Decrypts a value of the back end. A plain one is returned as it is. */
  decrypt(value: unknown): unknown;
  /** Reports a failure in the background, which no caller handles. */
  report(error: unknown): void;
}
