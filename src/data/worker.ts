// The worker's entry: everything that touches a server or the database runs here, and the page asks by name.
import { loadSettings } from '../shared/environment';
import { errorToRecord } from '../shared/errors';
import type { ToPage, ToWorker } from '../shared/messages';
import { followClock } from './follow-clock';
import { openCache } from './open-cache';
import { type OperationName, operations } from './operations';
import type { ReadName } from './reads';
import { RemoteClient } from './remote';
import type { Services } from './services';
import { DataStore } from './store';

const post = (message: ToPage) => self.postMessage(message);

async function start() {
  const settings = loadSettings();
  const clockUrl = settings.find('clock.url', 'text');
  if (clockUrl) followClock(clockUrl, (offset) => post({ type: 'clock', offset }));
  const services: Services = {
    settings,
    database: await openCache(),
    remote: new RemoteClient(settings),
    user: () => ({ userId: null }),
    plain: (value) => value,
  };
  return { services, store: new DataStore(services) };
}

const started = start();
const watched = new Map<number, ReturnType<DataStore['watch']>>();

function read(store: DataStore, id: number, name: string, args: unknown) {
  let isFirst = true;
  const watch = store.watch(name as ReadName, args, {
    onRows: (change, shape) => {
      post({ type: 'rows', id, change, ...(isFirst && { shape }) });
      isFirst = false;
    },
    onState: (state) => post({ type: 'state', id, state }),
  });
  watched.set(id, watch);
}

async function handle(message: ToWorker) {
  const { services, store } = await started;
  switch (message.type) {
    case 'read':
      return read(store, message.id, message.name, message.args);
    case 'refresh':
      return watched.get(message.id)?.refresh();
    case 'stop':
      watched.get(message.id)?.stop();
      return void watched.delete(message.id);
    case 'front':
      return store.setInFront(message.inFront);
    case 'call':
      post({
        type: 'done',
        id: message.id,
        result: await operations[message.name as OperationName](message.args as never, services),
      });
  }
}

self.onmessage = ({ data }: MessageEvent<ToWorker>) => {
  handle(data).catch((error: unknown) => {
    if ('id' in data) post({ type: 'failed', id: data.id, error: errorToRecord(error) });
  });
};
