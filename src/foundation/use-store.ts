// What a screen asks for: `useStore('lobbyGames', { … })` gives its rows at once and again after each change.
import { useSyncExternalStore } from 'react';
import type { OperationArgs, OperationName, OperationResult } from '../data/operations';
import type { ReadArgs, ReadName, ReadRow } from '../data/reads';
import { type AdapterError, errorFromRecord, type RequestException } from '../shared/errors';
import type { DataStrategy, ToPage } from '../shared/messages';
import { applyChange, KnownRows, type ListChange, type RowArray, type Shape } from '../shared/rows';
import { keepLastSeen, type SeenList, takeSeenList } from './last-seen';
import { onSessionChange } from './session';
import { callWorker, openRead, type ProgressListener } from './worker-link';

export interface StoreList<Row> {
  rows: readonly Row[];
  /** "loading" until there is something to show or to say; an error never takes the place of rows. */
  status: 'loading' | 'ready' | 'empty' | 'error';
  error: AdapterError | RequestException | undefined;
  isFetching: boolean;
  /** The back end has told all there is since the app was started. */
  isFetched: boolean;
  /** How often it has done so while somebody watched. */
  fetchCount: number;
  refresh: () => void;
}

/** The list without the rows that aren't wanted. */
export function filterList<Row>(list: StoreList<Row>, isWanted: (row: Row) => boolean): StoreList<Row> {
  const rows = list.rows.filter(isWanted);
  return { ...list, rows, status: list.status === 'ready' && !rows.length ? 'empty' : list.status };
}

/** A read stays open this long after its last screen went, so that going back shows it at once. */
const KEEP_MS = 10_000;

const noRows: readonly never[] = [];

class SharedRead<Row> {
  private readonly listeners = new Set<() => void>();
  private readonly link: ReturnType<typeof openRead>;
  private readonly key: string;
  private readonly name: string;
  /** The rows as they came. */
  received: SeenList | undefined;
  /** Those of the last visit. A browser that gives the cache no files has no others until the back end has answered. */
  private lastVisitRows: readonly Row[] = noRows;
  private isRead = false;
  private ending: ReturnType<typeof setTimeout> | undefined;
  list: StoreList<Row>;

  constructor(key: string, name: string, args: unknown, strategy: DataStrategy) {
    this.key = key;
    this.name = name;
    this.list = {
      rows: noRows,
      status: 'loading',
      error: undefined,
      isFetching: false,
      isFetched: false,
      fetchCount: 0,
      refresh: () => this.link.refresh(),
    };
    const last = takeSeenList(key);
    if (last) this.lastVisitRows = this.follow(last.rows, last.shape);
    if (last) this.list = { ...this.list, status: 'ready', rows: this.lastVisitRows };
    this.link = openRead(name, args, (message) => this.receive(message), strategy);
    this.endLater(); // a screen that is drawn but never shown doesn't subscribe
  }

  readonly subscribe = (listener: () => void) => {
    clearTimeout(this.ending);
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
      if (!this.listeners.size) this.endLater();
    };
  };

  /** Who comes back to what has failed sees that it is tried again. */
  retryIfFailed() {
    if (this.listeners.size || !this.list.error) return;
    this.list = { ...this.list, error: undefined, status: this.list.rows.length ? 'ready' : 'loading' };
    this.link.refresh();
  }

  private endLater() {
    this.ending = setTimeout(() => {
      this.link.close();
      shared.delete(this.key);
    }, KEEP_MS);
  }

  private receive(message: Extract<ToPage, { type: 'rows' | 'state' | 'failed' }>) {
    let { rows, isFetching, isFetched, fetchCount, error } = this.list;
    if (message.type === 'rows') {
      const { shape = this.received?.shape as Shape } = message;
      rows = this.follow(
        JSON.parse(message.change) as ListChange,
        shape,
        message.shape && this.knownRows(message.shape),
      );
      this.isRead = true;
      if (message.isPersistent) this.lastVisitRows = noRows;
    } else if (message.type === 'state') {
      if (isFetching && !message.state.isFetching && !message.state.error) fetchCount += 1;
      ({ isFetching, isFetched } = message.state);
      error = message.state.error && errorFromRecord(message.state.error);
    } else error = errorFromRecord(message.error);
    if (isFetched) this.lastVisitRows = noRows;
    if (this.isRead && !this.received?.rows.length) rows = this.lastVisitRows;
    const isSure = this.isRead || message.type === 'failed'; // offline, a refusal is there before a slow phone has read its cache
    const status = rows.length ? 'ready' : !isSure ? 'loading' : error ? 'error' : isFetched ? 'empty' : 'loading';
    this.list = { ...this.list, rows, isFetching, isFetched, fetchCount, error, status };
    for (const listener of this.listeners) listener();
  }

  /**
   * Somebody else is there now, and the worker answers every read anew. What a screen still shows stays until then, since most
   * of it is the same for everybody; but no earlier answer counts any more.
   */
  resetForNewUser() {
    const isShown = this.listeners.size > 0;
    if (!isShown) this.received = undefined;
    this.lastVisitRows = noRows;
    this.isRead = false;
    const rows = isShown ? this.list.rows : noRows;
    const status = rows.length ? 'ready' : 'loading';
    this.list = { ...this.list, rows, status, error: undefined, isFetching: false, isFetched: false };
    for (const listener of this.listeners) listener();
  }

  /** Of this and of other answers to the same question, such as another search: who is found again isn't drawn anew. */
  private knownRows(shape: Shape) {
    const known = new KnownRows<Row>(shape);
    const text = JSON.stringify(shape);
    for (const { name, received, list } of shared.values() as Iterable<SharedRead<Row>>) {
      if (name === this.name && received && JSON.stringify(received.shape) === text)
        known.add(received.rows, list.rows);
    }
    return known;
  }

  private follow(change: Readonly<ListChange>, shape: Shape, known?: KnownRows<Row>): Row[] {
    const earlier = this.received?.rows ?? [];
    this.received = {
      shape,
      rows: change.map((item) => (typeof item === 'number' ? (earlier[item] as RowArray) : item)),
    };
    return applyChange(shape, this.list.rows, change, known);
  }
}

const shared = new Map<string, SharedRead<unknown>>();

function sharedRead<Row>(name: string, args: unknown, strategy: DataStrategy): SharedRead<Row> {
  const key = `${name}:${strategy}:${JSON.stringify(args)}`;
  let found = shared.get(key);
  found?.retryIfFailed();
  if (!found) {
    found = new SharedRead<unknown>(key, name, args, strategy);
    shared.set(key, found);
  }
  return found as SharedRead<Row>;
}

onSessionChange((session, earlier) => {
  if (earlier && session?.userId !== earlier.userId) for (const read of shared.values()) read.resetForNewUser();
});
keepLastSeen(() => [...shared].flatMap(([key, { received }]) => (received?.rows.length ? [[key, received]] : [])));

const idle = { subscribe: () => () => {}, list: undefined };

/**
 * With `undefined` as its arguments, a read waits: nothing is known yet of what it depends on. With "localDataOnly" it
 * shows what the cache holds and asks nobody.
 */
export function useStore<Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name> | undefined,
  strategy: DataStrategy = 'localDataFirst',
): StoreList<ReadRow<Name>> {
  const read = args === undefined ? idle : sharedRead<ReadRow<Name>>(name, args, strategy);
  return useSyncExternalStore(read.subscribe, () => read.list) ?? waiting;
}

/** For event handlers: the list as soon as it has something to show or to say, or once `isEnough` says so. */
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

/** The same once the back end has been asked again, whatever the cache holds. */
export function readAgain<Name extends ReadName>(name: Name, args: ReadArgs<Name>): Promise<StoreList<ReadRow<Name>>> {
  const read = sharedRead<ReadRow<Name>>(name, args, 'localDataFirst');
  let hasAsked = read.list.isFetching;
  read.list.refresh();
  return new Promise((resolve) => {
    const stop = read.subscribe(() => {
      hasAsked ||= read.list.isFetching;
      if (read.list.isFetching || !(hasAsked || read.list.error)) return;
      stop();
      resolve(read.list);
    });
  });
}

/**
 * The same for whoever can't wait for long, such as for what has become of a save that nobody answered: nothing where the back end
 * says nothing within so many milliseconds.
 */
export const readAgainWithin = <Name extends ReadName>(
  name: Name,
  args: ReadArgs<Name>,
  timeout = 4000,
): Promise<StoreList<ReadRow<Name>> | undefined> =>
  Promise.race([
    readAgain(name, args).then((list) => (list.error ? undefined : list)),
    new Promise<undefined>((done) => setTimeout(done, timeout)),
  ]);

interface StoreModel<Row> extends Omit<StoreList<Row>, 'rows'> {
  /** Absent until it is known, and when there is none. */
  model: Row | undefined;
}

/** The same for a read of one model: the first row, which is the current one where several match. */
export function useModel<Name extends ReadName>(...read: Parameters<typeof useStore<Name>>): StoreModel<ReadRow<Name>> {
  const { rows, ...state } = useStore(...read);
  return { ...state, model: rows[0] };
}

const waiting: StoreList<never> = {
  rows: noRows,
  status: 'loading',
  error: undefined,
  isFetching: false,
  isFetched: false,
  fetchCount: 0,
  refresh: () => {},
};

/** Asks the worker to do something; a refusal of the back end is thrown as its error. */
export const operate = <Name extends OperationName>(
  name: Name,
  args: OperationArgs<Name>,
  onProgress?: ProgressListener,
) => callWorker(name, args, onProgress) as Promise<OperationResult<Name>>;
