// Sends the user's settings to the back end, all at once and a while after the last change.
import type { Database } from '../database/database';
import { select } from '../models/entities';
import type { Setting } from '../models/setting';
import type { AppSettings } from '../shared/settings';
import { firstGameCalls } from './calls/first-game-calls';
import { tokenHeader } from './headers';
import type { RemoteClient, SeasonScope } from './remote';
import type { SessionStore } from './session';

const WAIT_MS = 10_000;

/** Each setting by its key, and when the last of them changed. */
const settingsSnapshot = (settings: readonly Setting[], changedAt: Date) => ({
  ...Object.fromEntries(
    settings.map(({ id, value, createdAt, updatedAt }) => [
      id,
      { value, created_at: createdAt.toISOString(), updated_at: updatedAt.toISOString() },
    ]),
  ),
  __updated_at__: changedAt.toISOString(),
});

/** The last change, and the season that was open then. */
interface Change extends SeasonScope {
  at: Date;
}

export class SettingsUpload {
  private change: Change | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private inFront = true;
  private readonly settings: AppSettings;
  private readonly database: Database;
  private readonly remote: RemoteClient;
  private readonly session: SessionStore;

  constructor(settings: AppSettings, database: Database, remote: RemoteClient, session: SessionStore) {
    this.settings = settings;
    this.database = database;
    this.remote = remote;
    this.session = session;
  }

  /** Starts the wait again, so that a burst of changes is sent once. */
  changed(change: Change) {
    this.change = change;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.flush(), this.inFront ? WAIT_MS : 0);
  }

  /** An app that nobody looks at may be closed at any moment, so nothing waits then. */
  setInFront(inFront: boolean) {
    this.inFront = inFront;
    if (!inFront) void this.flush();
  }

  /** Sends now what waits. What can't be sent goes with the next change, or when the page is hidden. */
  async flush(): Promise<void> {
    clearTimeout(this.timer);
    const { userId } = this.session;
    const { headerToken } = this.session.state; // who leaves now may be gone before the request is
    const { change } = this;
    if (!change || !userId) return;
    this.change = undefined;
    const rows = await this.database.read(select('settings', { userId }));
    const headers = tokenHeader(this.settings, 'api', headerToken);
    const { at, ...season } = change;
    try {
      await this.remote.send({
        ...firstGameCalls.saveSettings({ ...season, settings: settingsSnapshot(rows, at) }),
        headers,
      });
    } catch {
      this.change ??= change;
    }
  }
}
