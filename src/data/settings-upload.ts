// Sends the user's settings to the back end, all at once and a while after the last change.
import type { Database } from '../database/database';
import { select } from '../models/entities';
import type { Setting } from '../models/setting';
import { now } from '../shared/clock';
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
  userId: string;
  at: Date;
}

/** Older settings are refetched before a save, unless the page is hidden or the user signs out: there may be no time. */
const MAX_AGE_MS = 300_000;

export class SettingsUpload {
  private change: Change | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private inFront = true;
  private lastFetch: { userId: string; at: number } | undefined;
  private readonly settings: AppSettings;
  private readonly database: Database;
  private readonly remote: RemoteClient;
  private readonly session: SessionStore;
  private readonly fetchSettings: (season: SeasonScope) => Promise<unknown>;

  /** `fetchSettings` has to call `markFetched`. */
  constructor(
    settings: AppSettings,
    database: Database,
    remote: RemoteClient,
    session: SessionStore,
    fetchSettings: SettingsUpload['fetchSettings'],
  ) {
    this.settings = settings;
    this.database = database;
    this.remote = remote;
    this.session = session;
    this.fetchSettings = fetchSettings;
  }

  /** Starts the wait again, so that a burst of changes is sent once. */
  schedule(change: Change) {
    this.change = change;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.flush(!this.inFront), this.inFront ? WAIT_MS : 0);
  }

  /** Sends at once when the page is hidden, since it may be closed at any moment. */
  setInFront(inFront: boolean) {
    this.inFront = inFront;
    if (!inFront) void this.flush(true);
  }

  /** All settings of a user were fetched. A change that had to wait for them can be sent. */
  markFetched(userId: string) {
    this.lastFetch = { userId, at: now() };
    if (this.change) this.schedule(this.change);
  }

  /**
   * Sends a waiting change now; if `isUrgent`, without refetching older settings. If that fails, it is sent after the next change or fetch,
   * or when the page is hidden.
   */
  async flush(isUrgent = false): Promise<void> {
    clearTimeout(this.timer);
    const { change } = this;
    this.change = undefined;
    if (!change || change.userId !== this.session.userId) return;
    try {
      // The request replaces all settings of the back end, so those from other devices have to be fetched first.
      if (!this.hasAllSettings(change, isUrgent ? undefined : MAX_AGE_MS)) await this.fetchSettings(change);
      if (this.hasAllSettings(change)) await this.send(change);
      else this.change ??= change;
    } catch {
      this.change ??= change;
    }
  }

  private hasAllSettings({ userId }: Change, maxAge = Number.POSITIVE_INFINITY) {
    const { lastFetch, session } = this;
    return lastFetch?.userId === userId && session.userId === userId && Math.abs(now() - lastFetch.at) < maxAge;
  }

  private async send({ at, userId, ...season }: Change) {
    const headers = tokenHeader(this.settings, 'api', this.session.state.headerToken); // the user may sign out before the request is sent
    const rows = await this.database.read(select('settings', { userId }));
    await this.remote.send({
      ...firstGameCalls.saveSettings({ ...season, settings: settingsSnapshot(rows, at) }),
      headers,
    });
  }
}
