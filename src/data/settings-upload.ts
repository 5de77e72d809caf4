// Sends the user's settings to the back end, all at once and a while after the last change.
import { eq } from 'drizzle-orm';
import type { Database } from '../database/database';
import { select } from '../models/entities';
import type { Setting } from '../models/setting';
import type { RemoteClient } from './remote';
import type { SessionStore } from './session';

const WAIT_MS = 10_000;

/** Each setting by its key, and when the last of them changed. */
export const settingsSnapshot = (settings: readonly Setting[], changedAt: Date) => ({
  ...Object.fromEntries(
    settings.map(({ id, value, createdAt, updatedAt }) => [
      id,
      { value, created_at: createdAt.toISOString(), updated_at: updatedAt.toISOString() },
    ]),
  ),
  __updated_at__: changedAt.toISOString(),
});

export class SettingsUpload {
  private changedAt: Date | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private readonly database: Database;
  private readonly remote: RemoteClient;
  private readonly session: SessionStore;

  constructor(database: Database, remote: RemoteClient, session: SessionStore) {
    this.database = database;
    this.remote = remote;
    this.session = session;
  }

  /** Starts the wait again, so that a burst of changes is sent once. */
  changed(at: Date) {
    this.changedAt = at;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.flush(), WAIT_MS);
  }

  /** Sends now what waits. What can't be sent goes with the next change, or when the page is hidden. */
  async flush(): Promise<void> {
    clearTimeout(this.timer);
    const { userId } = this.session;
    const { changedAt } = this;
    if (!changedAt || !userId) return;
    this.changedAt = undefined;
    const own = select('settings', { userId }, {}, { where: (setting) => eq(setting.userId, userId) });
    const settings = await this.database.read(own);
    try {
      const body = settingsSnapshot(settings, changedAt);
      await this.remote.send({ verb: 'put', path: ['user_settings'], body, outlivesPage: true });
    } catch {
      this.changedAt ??= changedAt;
    }
  }
}
