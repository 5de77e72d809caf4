// The worker's entry: everything that touches a back end or the database runs here, and the page asks by name.
import { setSortLanguage } from '../database/names';
import { createAttestation } from '../platform/attestation';
import { openSecrets } from '../platform/secrets';
import { onClockShift } from '../shared/clock';
import { errorToRecord } from '../shared/errors';
import type { ToPage, ToWorker } from '../shared/messages';
import type { SessionNote } from '../shared/session-info';
import { AppSettings } from '../shared/settings';
import { createServices } from './create-services';
import { followClock } from './follow-clock';
import { forgetLastUser } from './forget-user';
import { LiveLoop } from './live-loop';
import { laterDataLoaded } from './load-later-data';
import { openCache } from './open-cache';
import { type OperationName, operationNamed } from './operations';
import type { ReadName } from './reads';
import { readNamed } from './reads/first-reads';
import { SessionStore } from './session';
import { DataStore, RETRY_MS, type ReadListener } from './store';

const post = (message: ToPage) => self.postMessage(message);
const report = (error: unknown) =>
  post({ type: 'report', error: errorToRecord(error), isForUser: DataStore.mustReachUser(error) });

// Reading a watched list may fail, and has no caller to handle that.
self.addEventListener('unhandledrejection', ({ reason }) => report(reason));

let resolveSettings: (settings: AppSettings) => void;
const settingsReceived = new Promise<AppSettings>((resolve) => {
  resolveSettings = resolve;
});
/** Sent with the settings. */
let note: SessionNote | undefined;

async function start() {
  const settings = await settingsReceived;
  const clockUrl = settings.find('clock.url', 'text');
  if (clockUrl) followClock(clockUrl, (offset) => post({ type: 'clock', offset }));
  const secrets = await openSecrets();
  const session = await SessionStore.open(secrets, note);
  postSession(session); // before the slow opening of the cache: the page needs no more to choose its first screen
  const database = await openCache(report);
  const services = createServices({
    settings,
    database,
    session,
    report,
    attest: (await attestation).token,
  });
  const store = new DataStore(services);
  const liveLoop = new LiveLoop(services);
  followSession(session, store);
  forgetLastUser(services).catch(report);
  onClockShift(() => liveLoop.resume());
  return { services, store, liveLoop };
}

/** How long to wait for a browser to store a new session. */
const STORE_TIMEOUT_MS = 1000;

/** Calls back after each change, but stores a sign-in first: the new pages keep this worker busy, and the app may be closed. */
const onceStored = (session: SessionStore, listener: () => void) =>
  session.onChange(({ id }, earlier) => {
    if (id === null || earlier.id !== null) return listener();
    const late = new Promise((end) => setTimeout(end, STORE_TIMEOUT_MS));
    void Promise.race([session.isKept(), late]).then(listener);
  });

/** Sends the session to the page, now and after each change. */
function postSession(session: SessionStore) {
  const send = () => post({ type: 'session', session: session.info, note: session.note });
  send();
  onceStored(session, send);
}

/** Restarts all open reads when the user changes. */
function followSession(session: SessionStore, store: DataStore) {
  let { userId } = session;
  onceStored(session, () => {
    if (session.userId === userId) return;
    userId = session.userId;
    store.forgetFetches();
    const reads = [...openReads.values()];
    for (const { watch } of reads) watch?.stop(); // all of them first, or some are refreshed once more for the last user
    for (const { message } of reads) void read(store, message);
  });
}

type ReadMessage = Extract<ToWorker, { type: 'read' }>;

interface OpenRead {
  message: ReadMessage;
  /** Undefined until the code of the read is loaded. */
  watch?: ReturnType<DataStore['watch']>;
}

const openReads = new Map<number, OpenRead>();
const attestation = settingsReceived.then(createAttestation);
const started = start();
started
  .then(({ services }) => services.database.open())
  .catch((error: unknown) => post({ type: 'broken', error: errorToRecord(error) }));

async function read(store: DataStore, message: ReadMessage): Promise<void> {
  const { id, name, args, strategy } = message;
  const openRead: OpenRead = { message };
  const isOpen = () => openReads.get(id) === openRead; // otherwise it was closed or restarted meanwhile
  openReads.set(id, openRead);
  const declared = await readNamed(name as ReadName).catch((error: unknown) => {
    if (!isOpen()) return;
    post({ type: 'failed', id, error: errorToRecord(error) });
    const pause = new Promise((end) => setTimeout(end, RETRY_MS));
    void Promise.race([laterDataLoaded, pause]).then(() => (isOpen() ? read(store, message) : undefined));
  });
  const { database } = (await started).services;
  if (!declared || !isOpen()) return;
  let isFirst = true;
  const listener: ReadListener = {
    onRows: (change, shape) => {
      post({ type: 'rows', id, change, ...(isFirst && { shape, isPersistent: database.isPersistent }) });
      isFirst = false;
    },
    onState: (state) => post({ type: 'state', id, state }),
  };
  openRead.watch = store.watch(name, declared, args, listener, strategy);
}

async function handle(message: ToWorker) {
  if (message.type === 'settings') {
    note = message.note;
    return resolveSettings(new AppSettings(message.map, message.application));
  }
  if (message.type === 'attestation') return (await attestation).receive(message.token);
  if (message.type === 'language') setSortLanguage(message.language);
  const { services, store, liveLoop } = await started;
  switch (message.type) {
    case 'read':
      return read(store, message);
    case 'refresh': {
      const openRead = openReads.get(message.id);
      if (!openRead || openRead.watch) return openRead?.watch?.refresh();
      post({ type: 'state', id: message.id, state: { isFetching: true, isFetched: false } }); // shows the user that it is retried
      return read(store, openRead.message);
    }
    case 'stop':
      openReads.get(message.id)?.watch?.stop();
      return void openReads.delete(message.id);
    case 'front':
      services.settingsUpload.setInFront(message.inFront);
      liveLoop.setInFront(message.inFront);
      for (const { watch, message } of openReads.values()) if (!watch) void read(store, message); // the connection may be back
      return store.setInFront(message.inFront);
    case 'note':
      return services.session.receiveNote(message.note);
    case 'live':
      return liveLoop.follow(message.periods);
    case 'language':
      return services.database.refresh();
    case 'call': {
      const { id, name, args } = message;
      const onProgress = (share: number) => post({ type: 'progress', id, share });
      const run = await operationNamed(name as OperationName);
      const result = await run(args as never, services, onProgress);
      post({ type: 'done', id, result });
    }
  }
}

self.onmessage = ({ data }: MessageEvent<ToWorker>) => {
  handle(data).catch((error: unknown) => {
    if ('id' in data) post({ type: 'failed', id: data.id, error: errorToRecord(error) });
    if (DataStore.mustReachUser(error)) report(error);
  });
};
