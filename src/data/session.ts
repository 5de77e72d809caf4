// The session. Its tokens stay in the worker and the secret store.
import type { SecretStore } from '../platform/secrets';
import { now } from '../shared/clock';
import type { OpenWithdrawal, SessionInfo, SessionNote } from '../shared/session-info';

export interface SessionState {
  /** The account's id, which the game back end uses for the user, too. */
  id: string | null;
  /** The token of the game back end, which some accounts get only once they are verified. */
  headerToken: string | null;
  /** The token of the account service. Null once that has refused it, while the game's token is still valid. */
  externalHeaderToken: string | null;
  expireAt: Date | null;
  /** The session isn't stored, and ends with the app. */
  isTransient: boolean;
  /** Why the account service refuses a sign-in. */
  isClosed: boolean;
  isSuspended: boolean;
  suspendedAt: Date | null;
  suspendedUntil: Date | null;
  /** A back end has ended the session, not the user. */
  isEnded: boolean;
  /** When the user began to close or suspend the account. */
  leavingAt: Date | null;
  /** Kept when a back end ends the session: without it, the user could withdraw twice. */
  withdrawal: OpenWithdrawal | null;
  /** When the user signed in or out, in milliseconds. Each sign-in and sign-out of this browser has a later time. */
  since: number;
}

const signedOut: SessionState = {
  id: null,
  headerToken: null,
  externalHeaderToken: null,
  expireAt: null,
  isTransient: true,
  isClosed: false,
  isSuspended: false,
  suspendedAt: null,
  suspendedUntil: null,
  isEnded: false,
  leavingAt: null,
  withdrawal: null,
  since: 0,
};

const SECRET = 'session';

/** How long `leavingAt` counts: an app that is closed before the answer can't reset it. */
const LEAVING_MS = 60_000;

/** After this time, what another tab has stored can be read here. */
const NOTE_DELAY_MS = 1000;

/**
 * Undefined if nothing is to be stored: for a transient session, and after a sign-out. After a suspension, or if a back end has ended the
 * session, only that is stored, with an open withdrawal.
 */
function toText({ isClosed: _, isEnded, ...state }: SessionState): string | undefined {
  const { isTransient, isSuspended, suspendedAt, suspendedUntil, withdrawal } = state;
  if (!isTransient) return JSON.stringify(state);
  const remaining = { isSuspended, suspendedAt, suspendedUntil, isEnded, withdrawal };
  return isSuspended || isEnded ? JSON.stringify(remaining) : undefined;
}

function fromText(text: string | undefined): SessionState {
  const stored = JSON.parse(text ?? '{}', (key, value) =>
    /(At|Until)$/.test(key) && value !== null ? new Date(value) : value,
  );
  return { ...signedOut, ...stored };
}

type SessionListener = (state: SessionState, earlier: SessionState) => void;

export class SessionStore {
  private current = signedOut;
  private wasChangedElsewhere = true;
  /** Resolves to whether the last change could be stored. */
  private saving = Promise.resolve(true);
  /** The text in the secret store, unless another tab has written since. */
  private storedText: string | undefined;
  private lastNote: SessionNote | undefined;
  private readonly secrets: SecretStore;
  private readonly listeners = new Set<SessionListener>();

  private constructor(secrets: SecretStore, note?: SessionNote) {
    this.secrets = secrets;
    this.lastNote = note;
  }

  /** Resolves to the stored session. If none is stored though the note names a user, it counts as ended by a back end. */
  static async open(secrets: SecretStore, note?: SessionNote): Promise<SessionStore> {
    const store = new SessionStore(secrets, note);
    secrets.onOtherWrite(() => void store.load());
    await store.load();
    if (note && store.current.id === null)
      store.current = { ...store.current, isEnded: note.userId !== null || note.isEnded };
    return store;
  }

  get note() {
    return this.lastNote;
  }

  /** Takes over another tab's note, but only once that tab's session is stored, which may say why its user has left. */
  receiveNote(note: SessionNote) {
    setTimeout(() => {
      if (note.since <= (this.lastNote?.since ?? 0)) return;
      this.lastNote = note;
      if (this.isOutdated(this.current)) void this.load();
    }, NOTE_DELAY_MS);
  }

  /** Whether the note has a later sign-out, or sign-in of another user. This session is outdated then even if it is stored. */
  private isOutdated({ id, since, expireAt }: SessionState) {
    const { lastNote } = this;
    if (id === null || !lastNote || lastNote.userId === id) return false;
    return since ? lastNote.since > since : lastNote.lastEnd >= Number(expireAt);
  }

  get state(): Readonly<SessionState> {
    return this.current;
  }

  /** Resolves to false if the session ends with the page. */
  async isKept(): Promise<boolean> {
    return (await this.saving) && this.secrets.isPersistent;
  }

  get isSignedIn() {
    const { id, headerToken, externalHeaderToken } = this.current;
    return id !== null && (headerToken ?? externalHeaderToken) !== null;
  }

  /** Null while no user is signed in. */
  get userId() {
    return this.isSignedIn ? this.current.id : null;
  }

  /** True while the account is being closed or suspended. A 401 doesn't end the session then: the answer will, with the reason. */
  get isLeaving() {
    return now() - Number(this.current.leavingAt) < LEAVING_MS;
  }

  /** What the page may know. */
  get info(): SessionInfo {
    const { isClosed, isSuspended, suspendedAt, suspendedUntil, isEnded, withdrawal } = this.current;
    const { userId, wasChangedElsewhere } = this;
    return {
      userId,
      needsVerification: userId !== null && this.current.headerToken === null,
      needsSignIn: userId !== null && this.current.externalHeaderToken === null,
      isClosed,
      isSuspended,
      suspendedAt,
      suspendedUntil,
      isEnded,
      wasChangedElsewhere,
      withdrawal: userId === null ? null : withdrawal,
    };
  }

  /** Calls back after every change, also by another tab. Returns a function that ends this. */
  onChange(listener: SessionListener): () => void {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  /** Changes what is given; a transient session stays one. Resolves once the change is stored. */
  update(change: Partial<Omit<SessionState, 'isTransient'>>): Promise<void> {
    return this.change({ ...this.current, ...change }, false);
  }

  /** Signs a user in or out. */
  replace(state: Omit<SessionState, 'since' | 'withdrawal'>): Promise<void> {
    const since = Math.max(now(), this.current.since + 1, (this.lastNote?.since ?? 0) + 1);
    const lastEnd = Math.max(Number(state.expireAt), Number(this.current.expireAt), this.lastNote?.lastEnd ?? 0);
    this.lastNote = { userId: state.id, isEnded: state.isEnded, since, lastEnd };
    const { withdrawal } = this.current;
    const keepsWithdrawal = state.isEnded || state.id === withdrawal?.userId;
    return this.change({ ...state, withdrawal: keepsWithdrawal ? withdrawal : null, since }, true);
  }

  private async change(state: SessionState, isNewSession: boolean): Promise<void> {
    // One write after the other, each of the newest state: a slow one must not restore a session that has ended since.
    this.saving = this.saving
      .then(() => this.save(isNewSession))
      .then(
        () => true,
        (error: unknown) => {
          console.error('The session could not be stored', error);
          return false;
        },
      );
    this.emit(state, false);
    await this.saving;
  }

  /** Loads the session instead of an update if another tab has changed it, such as while this one was frozen. */
  private async save(isNewSession: boolean) {
    const isUnchanged =
      isNewSession || (await this.secrets.read(SECRET).catch(() => this.storedText)) === this.storedText;
    if (!isUnchanged) return void this.load();
    const text = toText(this.current);
    await this.secrets.write(SECRET, text);
    this.storedText = text;
  }

  /** Signs out, but keeps that the account is suspended or closed. */
  reset({ isEnded = false } = {}): Promise<void> {
    const { isClosed, isSuspended, suspendedAt, suspendedUntil } = this.current;
    return this.replace({ ...signedOut, isClosed, isSuspended, suspendedAt, suspendedUntil, isEnded });
  }

  /** For a token that the account service refuses. The user stays in the game until the game's own session ends. */
  async loseAccount(): Promise<void> {
    const { headerToken, externalHeaderToken, expireAt } = this.current;
    const mayPlay = headerToken !== null && (expireAt?.getTime() ?? Number.POSITIVE_INFINITY) > now();
    if (!mayPlay) return this.reset({ isEnded: true });
    if (externalHeaderToken !== null) await this.update({ externalHeaderToken: null });
  }

  private emit(state: SessionState, wasChangedElsewhere: boolean) {
    const earlierState = this.current;
    this.wasChangedElsewhere = wasChangedElsewhere;
    this.current = state;
    for (const listener of this.listeners) listener(state, earlierState);
  }

  /** Takes over what another tab may have stored. */
  async load(): Promise<void> {
    const earlierState = this.current;
    if (earlierState.isTransient && earlierState.id !== null) return; // it was never stored
    const isStored = await this.saving;
    // If the store can't be read, a signed-in user stays signed in. Otherwise, the session counts as ended by a back end until the next
    // start, which may be able to read it.
    const fallback = earlierState.id === null ? { ...signedOut, isEnded: true } : earlierState;
    const stored = await this.read(earlierState).catch(() => (this.isOutdated(earlierState) ? signedOut : fallback));
    const keepsCurrent = !isStored && !this.isOutdated(earlierState) && stored.since <= earlierState.since;
    // This tab has changed the session meanwhile, and stores it. Or another read was faster, which may have begun earlier: read again.
    if (this.current !== earlierState) return this.wasChangedElsewhere ? this.load() : undefined;
    if (keepsCurrent) return;
    // After a freeze, the user may have changed. Report a sign-out in between, so that pages drop the last user's unsaved work.
    if (earlierState.id !== null && stored.id !== null && stored.id !== earlierState.id) this.emit(signedOut, true);
    this.emit({ ...stored, isClosed: stored.id === null && earlierState.isClosed }, true);
  }

  private async read(earlierState: SessionState): Promise<SessionState> {
    const text = await this.secrets.read(SECRET);
    if (this.current === earlierState) this.storedText = text; // otherwise this tab may have written since
    const stored = fromText(text);
    if (!this.isOutdated(stored)) return stored;
    const replacement = { ...signedOut, isEnded: this.lastNote?.isEnded === true };
    // Deletes the outdated session after pending writes, and only if it is still there: a user may have signed in meanwhile.
    const forget = async () => {
      if ((await this.secrets.read(SECRET)) !== text) return;
      await this.secrets.write(SECRET, toText(replacement));
      this.storedText = toText(replacement);
    };
    this.saving = this.saving.then((isKept) =>
      forget().then(
        () => isKept,
        () => isKept,
      ),
    );
    return replacement;
  }
}
