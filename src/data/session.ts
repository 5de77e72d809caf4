// Who is signed in. The record with its tokens lives in this room and in the secret store; the page learns only who it is.
import type { SecretStore } from '../platform/secrets';
import { now } from '../shared/clock';
import type { OpenWithdrawal, SessionInfo, SessionNote } from '../shared/session-info';

export interface SessionState {
  /** The user's id: the account's, by which the game back end knows the user too. */
  id: string | null;
  /** The token of the game back end, which some accounts get only once they are verified. */
  headerToken: string | null;
  /** The token of the account service. Absent once that has refused it while the game goes on. */
  externalHeaderToken: string | null;
  expireAt: Date | null;
  /** A session that ends with the app. */
  isTransient: boolean;
  /** What the account service said when it refused a sign-in. */
  isClosed: boolean;
  isSuspended: boolean;
  suspendedAt: Date | null;
  suspendedUntil: Date | null;
  /** A back end no longer knew who it was. */
  isEnded: boolean;
  /** When the user began to close or suspend the account. */
  leavingAt: Date | null;
  /** It outlives a session that a back end has ended: whoever lost it could withdraw twice. */
  withdrawal: OpenWithdrawal | null;
  /** When they signed in, or left. Each log-in and log-out of this browser has a later one. */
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

/** An app that is closed before that is answered can't say that it waits no longer. */
const LEAVING_MS = 60_000;

/** What another tab stores is here by then. */
const NOTE_DELAY_MS = 1000;

/** Of a transient session only a suspension outlives the app, and what one that a back end has ended leaves. */
function toText({ isClosed: _, isEnded, ...state }: SessionState): string | undefined {
  const { isTransient, isSuspended, suspendedAt, suspendedUntil, withdrawal } = state;
  if (!isTransient) return JSON.stringify(state);
  const left = { isSuspended, suspendedAt, suspendedUntil, isEnded, withdrawal };
  return isSuspended || isEnded ? JSON.stringify(left) : undefined;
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
  private isFromElsewhere = true;
  /** Gives whether the last change could be stored. */
  private saving = Promise.resolve(true);
  /** What the store holds, unless another tab has written. */
  private storedText: string | undefined;
  private lastNote: SessionNote | undefined;
  private readonly secrets: SecretStore;
  private readonly listeners = new Set<SessionListener>();

  private constructor(secrets: SecretStore, note?: SessionNote) {
    this.secrets = secrets;
    this.lastNote = note;
  }

  /** Gives the session that the last run, or another tab, has left. Whom the note names and the store doesn't is expected back. */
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

  /** Another tab has left it. It doesn't count before what that tab stores, which may say why its user has left. */
  receiveNote(note: SessionNote) {
    setTimeout(() => {
      if (note.since <= (this.lastNote?.since ?? 0)) return;
      this.lastNote = note;
      if (this.isPast(this.current)) void this.load();
    }, NOTE_DELAY_MS);
  }

  /** Somebody has signed in or out after them, whatever the store says. */
  private isPast({ id, since, expireAt }: SessionState) {
    const { lastNote } = this;
    if (id === null || !lastNote || lastNote.userId === id) return false;
    return since ? lastNote.since > since : lastNote.lastEnd >= Number(expireAt);
  }

  get state(): Readonly<SessionState> {
    return this.current;
  }

  /** False for a session that ends with the page. */
  async isKept(): Promise<boolean> {
    return (await this.saving) && this.secrets.isPersistent;
  }

  get isSignedIn() {
    const { id, headerToken, externalHeaderToken } = this.current;
    return id !== null && (headerToken ?? externalHeaderToken) !== null;
  }

  /** The id of whoever is signed in. */
  get userId() {
    return this.isSignedIn ? this.current.id : null;
  }

  /** Whoever meets the end of the account before its user hears of it waits to hear why. */
  get isLeaving() {
    return now() - Number(this.current.leavingAt) < LEAVING_MS;
  }

  /** What the page may know. */
  get info(): SessionInfo {
    const { isClosed, isSuspended, suspendedAt, suspendedUntil, isEnded, withdrawal } = this.current;
    const { userId, isFromElsewhere } = this;
    return {
      userId,
      needsVerification: userId !== null && this.current.headerToken === null,
      needsSignIn: userId !== null && this.current.externalHeaderToken === null,
      ...{ isClosed, isSuspended, suspendedAt, suspendedUntil, isEnded, isFromElsewhere },
      withdrawal: userId === null ? null : withdrawal,
    };
  }

  /** Hears of every change, of other tabs too. */
  onChange(listener: SessionListener): () => void {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  /** Changes what is given; a transient session stays one. Resolves once the change is stored. */
  update(change: Partial<Omit<SessionState, 'isTransient'>>): Promise<void> {
    return this.change({ ...this.current, ...change }, false);
  }

  /** Somebody signs in, or leaves. */
  replace(state: Omit<SessionState, 'since' | 'withdrawal'>): Promise<void> {
    const since = Math.max(now(), this.current.since + 1, (this.lastNote?.since ?? 0) + 1);
    const lastEnd = Math.max(Number(state.expireAt), Number(this.current.expireAt), this.lastNote?.lastEnd ?? 0);
    this.lastNote = { userId: state.id, isEnded: state.isEnded, since, lastEnd };
    const { withdrawal } = this.current;
    const isExpected = state.isEnded || state.id === withdrawal?.userId;
    return this.change({ ...state, withdrawal: isExpected ? withdrawal : null, since }, true);
  }

  private async change(state: SessionState, isNewSession: boolean): Promise<void> {
    // One after the other, and each time the newest: a slow write may not bring back what a later one has ended.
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

  /** A tab that was frozen while it renewed the tokens may find newer ones, or that its user has left. */
  private async save(isNewSession: boolean) {
    const isKnown = isNewSession || (await this.secrets.read(SECRET).catch(() => this.storedText)) === this.storedText;
    if (!isKnown) return void this.load();
    const text = toText(this.current);
    await this.secrets.write(SECRET, text);
    this.storedText = text;
  }

  /** Nobody is signed in any more; what is known of a suspension or a closed account stays. */
  reset({ isEnded = false } = {}): Promise<void> {
    const { isClosed, isSuspended, suspendedAt, suspendedUntil } = this.current;
    return this.replace({ ...signedOut, isClosed, isSuspended, suspendedAt, suspendedUntil, isEnded });
  }

  /** The account service no longer knows them. The game goes on as long as its own session serves. */
  async loseAccount(): Promise<void> {
    const { headerToken, externalHeaderToken, expireAt } = this.current;
    const mayPlay = headerToken !== null && (expireAt?.getTime() ?? Number.POSITIVE_INFINITY) > now();
    if (!mayPlay) return this.reset({ isEnded: true });
    if (externalHeaderToken !== null) await this.update({ externalHeaderToken: null });
  }

  private emit(state: SessionState, isFromElsewhere: boolean) {
    const earlier = this.current;
    this.isFromElsewhere = isFromElsewhere;
    this.current = state;
    for (const listener of this.listeners) listener(state, earlier);
  }

  /** Takes what another tab may have written. */
  async load(): Promise<void> {
    const known = this.current;
    if (known.isTransient && known.id !== null) return; // nobody else knows of it
    const isStored = await this.saving;
    // What can't be read may be back at the next start: until then it is as if a back end had ended it. Who is in stays in.
    const unread = known.id === null ? { ...signedOut, isEnded: true } : known;
    const found = await this.read(known).catch(() => (this.isPast(known) ? signedOut : unread));
    const isOwn = !isStored && !this.isPast(known) && found.since <= known.since;
    // Something newer is on its way to the store. Or another read has ended first, which may have begun earlier.
    if (this.current !== known) return this.isFromElsewhere ? this.load() : undefined;
    if (isOwn) return;
    // A tab that was frozen meanwhile must not hand on to the next user what the last one had begun there.
    if (known.id !== null && found.id !== null && found.id !== known.id) this.emit(signedOut, true);
    this.emit({ ...found, isClosed: found.id === null && known.isClosed }, true);
  }

  private async read(known: SessionState): Promise<SessionState> {
    const text = await this.secrets.read(SECRET);
    if (this.current === known) this.storedText = text; // or else this tab may have written since
    const found = fromText(text);
    if (!this.isPast(found)) return found;
    const left = { ...signedOut, isEnded: this.lastNote?.isEnded === true };
    // In its turn, and only where it still stands: somebody may have signed in since it was read.
    const forget = async () => {
      if ((await this.secrets.read(SECRET)) !== text) return;
      await this.secrets.write(SECRET, toText(left));
      this.storedText = toText(left);
    };
    this.saving = this.saving.then((isKept) =>
      forget().then(
        () => isKept,
        () => isKept,
      ),
    );
    return left;
  }
}
