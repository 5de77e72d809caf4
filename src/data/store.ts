// Answers reads from the cache at once, and refetches them in the background while a screen shows them.
import type { ListListener } from '../database/database';
import { now, onClockShift } from '../shared/clock';
import { AdapterError, errorToRecord, failureCodes } from '../shared/errors';
import type { DataStrategy, ReadState } from '../shared/messages';
import { fetchKey, rowsOf, type StoreRead } from './reads/read';
import { retryOnce } from './retry-once';
import type { Services } from './services';

const FRESHNESS_SECONDS = 300;
/** In milliseconds, after a request without an answer: no event reports that a train's network is back. */
export const RETRY_MS = 20_000;

export interface ReadListener {
  onRows: ListListener;
  onState: (state: ReadState) => void;
}

interface Watcher {
  key: string;
  freshness: number;
  /** Undefined if the rows are only read from the cache. */
  fetch?: () => Promise<unknown>;
  onState: (state: ReadState) => void;
}

const CACHE_ONLY_STATE: ReadState = { isFetching: false, isFetched: true };
const isRetriedSoon = ({ error }: ReadState) => error?.code === failureCodes.noAnswer || error?.isBusy === true;

export class DataStore {
  /** The start of the last fetch for each key, in milliseconds. */
  private readonly lastFetchTimes = new Map<string, number>();
  private states = new Map<string, ReadState>();
  private readonly watchers = new Set<Watcher>();
  private readonly services: Services;
  private inFront = true;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(services: Services) {
    this.services = services;
    onClockShift(() => this.resume());
    services.database.onLoss(() => {
      this.forgetFetches();
      this.refreshDue();
    });
  }

  /** Whether to show the user an error even if the screen has rows to show. */
  static mustReachUser(error: unknown): boolean {
    return error instanceof AdapterError && (error.code === 401 || error.code === failureCodes.versionNoLongerServed);
  }

  watch(
    name: string,
    read: StoreRead<unknown, unknown>,
    args: unknown,
    listener: ReadListener,
    strategy: DataStrategy = 'localDataFirst',
  ) {
    const { fetch, freshness = FRESHNESS_SECONDS } = read;
    const isRefreshed = fetch !== undefined && strategy !== 'localDataOnly';
    const mayFetch = read.allowsAnonymous === true || this.services.user().userId !== null;
    const watcher: Watcher = {
      key: fetchKey(name, read, args, this.services),
      freshness: freshness * 1000,
      fetch: isRefreshed && mayFetch ? async () => fetch(args, this.services) : undefined,
      onState: listener.onState,
    };
    const stop = this.services.database.watch(rowsOf(read, args, this.services), listener.onRows);
    this.watchers.add(watcher);
    const state = isRefreshed ? this.states.get(watcher.key) : CACHE_ONLY_STATE;
    if (state?.error && watcher.fetch)
      void this.fetch(watcher); // opening the screen again retries
    else if (state) watcher.onState(state);
    this.refreshDue();
    return {
      refresh: () => void this.fetch(watcher),
      stop: () => {
        stop();
        this.watchers.delete(watcher);
      },
    };
  }

  /** Nothing counts as fetched any more: the rows were lost, or the user has changed. */
  forgetFetches() {
    this.lastFetchTimes.clear();
    this.states = new Map();
  }

  /** Nothing is refetched while the page is hidden. */
  setInFront(inFront: boolean) {
    this.inFront = inFront;
    this.services.database.setInFront(inFront);
    if (inFront) this.resume();
    else clearTimeout(this.timer);
  }

  /** After the page was hidden or offline, or the clock was moved: updates rows that depend on the time, and retries what got no answer. */
  resume() {
    for (const [key, state] of this.states) if (isRetriedSoon(state)) this.lastFetchTimes.delete(key);
    void this.services.database.refresh();
    this.refreshDue();
  }

  private dueAt({ key, freshness, fetch }: Watcher) {
    const state = this.states.get(key);
    if (!fetch || state?.isFetching) return Number.POSITIVE_INFINITY;
    const lastFetch = this.lastFetchTimes.get(key);
    const isLastFetchValid = lastFetch !== undefined && lastFetch <= now(); // after the clock was set back, all fetches are outdated
    const wait = state && isRetriedSoon(state) ? Math.min(freshness, RETRY_MS) : freshness;
    return isLastFetchValid ? lastFetch + wait + 1 : 0;
  }

  /** Refetches what is older than its freshness, and starts a timer for the next one. */
  private refreshDue() {
    clearTimeout(this.timer);
    if (!this.inFront) return;
    const time = now();
    for (const watcher of this.watchers)
      if (this.dueAt(watcher) <= time) void this.fetch(watcher, this.lastFetchTimes.has(watcher.key));
    const next = Math.min(...[...this.watchers].map((watcher) => this.dueAt(watcher)));
    if (Number.isFinite(next)) this.timer = setTimeout(() => this.refreshDue(), next - time);
  }

  /** A scheduled refetch leaves an error on the screen until there is an answer. One that the user asks for shows that it is loading. */
  private async fetch({ key, fetch }: Watcher, isScheduled = false) {
    const { isFetching = false, isFetched = false, error } = this.states.get(key) ?? {};
    if (!fetch || (isFetching && (isScheduled || !error))) return;
    this.setState(key, { isFetching: true, isFetched, ...(isScheduled && error && { error }) });
    if (isFetching) return;
    this.lastFetchTimes.set(key, now());
    const { states } = this;
    try {
      await (isScheduled && error ? fetch() : retryOnce(fetch)); // an error that is shown already can wait for the next scheduled refetch
      if (this.states === states) this.setState(key, { isFetching: false, isFetched: true });
    } catch (error) {
      if (this.states !== states) return; // it was for another user, or the cache was lost
      this.setState(key, { isFetching: false, isFetched, error: errorToRecord(error) });
      if (!(error instanceof AdapterError) || DataStore.mustReachUser(error)) this.services.report(error);
      void this.services.database.refresh(); // no new rows, but some depend on the time
    }
    this.refreshDue();
  }

  private setState(key: string, state: ReadState) {
    this.states.set(key, state);
    for (const watcher of this.watchers) if (watcher.key === key && watcher.fetch) watcher.onState(state);
  }
}
