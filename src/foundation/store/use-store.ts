// Reads data for screens: `useStore('lobbyGames', { … })` returns the cached rows at once, and again after each change.
import { useSyncExternalStore } from 'react';
import type { OperationArgs, OperationName, OperationResult } from '../../data/operations';
import type { ReadArgs, ReadName, ReadRow } from '../../data/reads';
import { type AdapterError, errorFromRecord, type RequestException } from '../../shared/errors';
import type { DataStrategy, ToPage } from '../../shared/messages';
import { applyChange, type ListChange, ReusableRows, type RowArray, type Shape } from '../../shared/rows';
import { keepLastSeen, type SeenList, takeSeenList } from './last-seen';
import { onSessionChange } from './session';
import { callWorker, openRead, type ProgressListener } from './worker-link';

export interface StoreList<Row> {
  rows: readonly Row[];
  /** "loading" until there are rows, or certainly none. "error" only if there are no rows to show. */
  status: 'loading' | 'ready' | 'empty' | 'error';
  error: AdapterError | RequestException | undefined;
  isFetching: boolean;
  /** The back end has answered since the app was started, or isn't needed. */
  isFetched: boolean;
  /** How often the back end has answered while the list was open. */
  fetchCount: number;
  refresh: () => void;
}

/** The list without the rows that aren't wanted. */
export function filterList<Row>(list: StoreList<Row>, isWanted: (row: Row) => boolean): StoreList<Row> {
  const rows = list.rows.filter(isWanted);
  return { ...list, rows, status: list.status === 'ready' && !rows.length ? 'empty' : list.status };
}

/** A read stays open this long after its last screen was closed, so that "back" shows it at once. */
const KEEP_MS = 10_000;

const noRows: readonly never[] = [];

const loadingList: StoreList<never> = {
  rows: noRows,
  status: 'loading',
  error: undefined,
  isFetching: false,
  isFetched: false,
  fetchCount: 0,
  refresh: () => {},
};

class SharedRead<Row> {
  private readonly listeners = new Set<() => void>();
  private readonly link: ReturnType<typeof openRead>;
  private readonly key: string;
  private readonly name: string;
  /** The rows as the worker has sent them. */
  received: SeenList | undefined;
  /** The rows of the last visit. If the browser gives the cache no files, there are no others until the back end has answered. */
  private lastVisitRows: readonly Row[] = noRows;
  private hasReceivedRows = false;
  private ending: ReturnType<typeof setTimeout> | undefined;
  list: StoreList<Row>;

  constructor(key: string, name: string, args: unknown, strategy: DataStrategy) {
    this.key = key;
    this.name = name;
    this.list = { ...loadingList, refresh: () => this.link.refresh() };
    const last = takeSeenList(key);
    if (last) this.lastVisitRows = this.applyRows(last.rows, last.shape);
    if (last) this.list = { ...this.list, status: 'ready', rows: this.lastVisitRows };
    this.link = openRead(name, args, (message) => this.receive(message), strategy);
    this.endLater(); // a screen that is rendered but never mounted doesn't subscribe
  }

  readonly subscribe = (listener: () => void) => {
    clearTimeout(this.ending);
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
      if (!this.listeners.size) this.endLater();
    };
  };

  /** Refetches a failed list when a screen opens it again, and hides the error meanwhile. */
  retryIfFailed() {
    if (this.listeners.size || !this.list.error) return;
    this.list = { ...this.list, error: undefined, status: this.list.rows.length ? 'ready' : 'loading' };
    this.link.refresh();
  }

  private endLater() {
    this.ending = setTimeout(() => {
      this.link.close();
      sharedReads.delete(this.key);
    }, KEEP_MS);
  }

  private receive(message: Extract<ToPage, { type: 'rows' | 'state' | 'failed' }>) {
    let { rows, isFetching, isFetched, fetchCount, error } = this.list;
    if (message.type === 'rows') {
      const { shape = this.received?.shape as Shape } = message;
      rows = this.applyRows(
        JSON.parse(message.change) as ListChange,
        shape,
        message.shape && this.reusableRows(message.shape),
      );
      this.hasReceivedRows = true;
      if (message.isPersistent) this.lastVisitRows = noRows;
    } else if (message.type === 'state') {
      if (isFetching && !message.state.isFetching && !message.state.error) fetchCount += 1;
      ({ isFetching, isFetched } = message.state);
      error = message.state.error && errorFromRecord(message.state.error);
    } else error = errorFromRecord(message.error);
    if (isFetched) this.lastVisitRows = noRows;
    if (this.hasReceivedRows && !this.received?.rows.length) rows = this.lastVisitRows;
    const isSure = this.hasReceivedRows || message.type === 'failed'; // offline, a request may fail before a slow phone has read its cache
    const status = rows.length ? 'ready' : !isSure ? 'loading' : error ? 'error' : isFetched ? 'empty' : 'loading';
    this.list = { ...this.list, rows, isFetching, isFetched, fetchCount, error, status };
    for (const listener of this.listeners) listener();
  }

  /**
   * Called when the user changes: the worker answers every read anew. Until then, screens keep the rows that they show, since most
   * are the same for all users, but no earlier answer counts any more.
   */
  resetForNewUser() {
    const isShown = this.listeners.size > 0;
    if (!isShown) this.received = undefined;
    this.lastVisitRows = noRows;
    this.hasReceivedRows = false;
    const rows = isShown ? this.list.rows : noRows;
    const status = rows.length ? 'ready' : 'loading';
    this.list = { ...this.list, rows, status, error: undefined, isFetching: false, isFetched: false };
    for (const listener of this.listeners) listener();
  }

  /** The rows of all open reads with this name, such as another search: a row that is found again stays the same object. */
  private reusableRows(shape: Shape) {
    const reusable = new ReusableRows<Row>(shape);
    const text = JSON.stringify(shape);
    for (const { name, received, list } of sharedReads.values() as Iterable<SharedRead<Row>>) {
      if (name === this.name && received && JSON.stringify(received.shape) === text)
        reusable.add(received.rows, list.rows);
    }
    return reusable;
  }

  private applyRows(change: Readonly<ListChange>, shape: Shape, reusable?: ReusableRows<Row>): Row[] {
    const earlier = this.received?.rows ?? [];
    this.received = {
      shape,
      rows: change.map((item) => (typeof item === 'number' ? (earlier[item] as RowArray) : item)),
    };
    return applyChange(shape, this.list.rows, change, reusable);
  }
}

const sharedReads = new Map<string, SharedRead<unknown>>();

function sharedRead<Row>(name: string, args: unknown, strategy: DataStrategy): SharedRead<Row> {
  const key = `${name}:${strategy}:${JSON.stringify(args)}`;
  let found = sharedReads.get(key);
  found?.retryIfFailed();
  if (!found) {
    found = new SharedRead<unknown>(key, name, args, strategy);
    sharedReads.set(key, found);
  }
  return found as SharedRead<Row>;
}

onSessionChange((session, earlier) => {
  if (earlier && session?.userId !== earlier.userId) for (const read of sharedReads.values()) read.resetForNewUser();
});
keepLastSeen(() => [...sharedReads].flatMap(([key, { received }]) => (received?.rows.length ? [[key, received]] : [])));

const idle = { subscribe: () => () => {}, list: undefined };

/** While `args` are undefined, the list is loading. With "localDataOnly", it is what the cache holds, and nothing is requested. */
export function useStore<Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name> | undefined,
  strategy: DataStrategy = 'localDataFirst',
): StoreList<ReadRow<Name>> {
  const read = args === undefined ? idle : sharedRead<ReadRow<Name>>(name, args, strategy);
  return useSyncExternalStore(read.subscribe, () => read.list) ?? loadingList;
}

/** For event handlers: resolves to the list once it isn't loading any more and `isEnough` returns true. */
export function readOnce<Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name>,
  strategy: DataStrategy = 'localDataFirst',
  isEnough: (list: StoreList<ReadRow<Name>>) => boolean = () => true,
): Promise<StoreList<ReadRow<Name>>> {
  const read = sharedRead<ReadRow<Name>>(name, args, strategy);
  return new Promise((resolve) => {
    const stop = read.subscribe(check);
    function check() {
      if (read.list.status === 'loading' || !isEnough(read.list)) return;
      stop();
      resolve(read.list);
    }
    check();
  });
}

/** Refetches, then resolves to the list, which has an `error` if that has failed. */
export function refetchList<Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name>,
): Promise<StoreList<ReadRow<Name>>> {
  const read = sharedRead<ReadRow<Name>>(name, args, 'localDataFirst');
  let hasRequested = read.list.isFetching;
  read.list.refresh();
  return new Promise((resolve) => {
    const stop = read.subscribe(() => {
      hasRequested ||= read.list.isFetching;
      if (read.list.isFetching || !(hasRequested || read.list.error)) return;
      stop();
      resolve(read.list);
    });
  });
}

/**
 * Like `refetchList`, but resolves to undefined after an error or after `timeout` milliseconds. For what can't wait for long, such as
 * whether a save has arrived that wasn't answered.
 */
export const refetchWithin = <Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name>,
  timeout = 4000,
): Promise<StoreList<ReadRow<Name>> | undefined> =>
  Promise.race([
    refetchList(name, args).then((list) => (list.error ? undefined : list)),
    new Promise<undefined>((done) => setTimeout(done, timeout)),
  ]);

interface StoreModel<Row> extends Omit<StoreList<Row>, 'rows'> {
  /** Undefined while it loads, and if there is none. */
  model: Row | undefined;
}

/** For a read of a single row: the first, if several match. */
export function useModel<Name extends ReadName>(...read: Parameters<typeof useStore<Name>>): StoreModel<ReadRow<Name>> {
  const { rows, ...state } = useStore(...read);
  return { ...state, model: rows[0] };
}

/** Runs an operation in the worker. Rejects with the error if the back end refuses it. */
export const operate = <Name extends OperationName>(
  name: Name,
  args: OperationArgs<Name>,
  onProgress?: ProgressListener,
) => callWorker(name, args, onProgress) as Promise<OperationResult<Name>>;
