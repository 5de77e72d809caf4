// Keeps the few texts that nobody but the app may read, such as the tokens of who is signed in. A browser keeps them
// enciphered, with a key that no script can read out; where it can't, they live as long as the app does.

export interface SecretStore {
  /** False where nothing outlives the page. */
  readonly isPersistent: boolean;
  read(name: string): Promise<string | undefined>;
  /** Without a text, the secret is forgotten. */
  write(name: string, text: string | undefined): Promise<void>;
  /** Tells when another tab of the browser has written. */
  onOtherWrite(listener: () => void): void;
}

/** With a fault, what was kept elsewhere is out of reach: until a secret is written, nobody knows whether there is one. */
export function memorySecrets(fault?: unknown): SecretStore {
  const texts = new Map<string, string>();
  let unread = fault;
  return {
    isPersistent: false,
    async read(name) {
      if (unread) throw unread;
      return texts.get(name);
    },
    async write(name, text) {
      unread = undefined;
      if (text === undefined) texts.delete(name);
      else texts.set(name, text);
    },
    onOtherWrite: () => undefined,
  };
}

const DATABASE = 'secrets';
const STORE = 'secrets';
const KEY = 'key';
const algorithm = 'AES-GCM';

interface Enciphered {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** Some browsers open their database and then never answer. */
const PATIENCE_MS = 5000;
/** A phone that has just woken up may need a moment to give its database back. */
const PAUSE_MS = 300;

function inTime<Result>(listen: (resolve: (result: Result) => void, reject: (error: unknown) => void) => void) {
  return new Promise<Result>((resolve, reject) => {
    listen(resolve, reject);
    setTimeout(() => reject(new Error("The browser's database doesn't answer")), PATIENCE_MS);
  });
}

const answerOf = <Result>(request: IDBRequest<Result>) =>
  inTime<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/**
 * Only at the end it is known whether there was room for a change. By itself, a transaction ends when the worker has time for it, which
 * may take seconds: a page that is closed by then loses it, and some browsers keep the next one waiting.
 */
const endOf = ({ transaction }: IDBObjectStore) =>
  inTime<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
    transaction.commit();
  });

function openDatabase(): Promise<IDBDatabase> {
  const request = indexedDB.open(DATABASE, 1);
  request.onupgradeneeded = () => request.result.createObjectStore(STORE);
  return answerOf(request);
}

/** Two tabs that start at once must end up with one key: whoever comes second takes the first one's. */
async function keyOf(database: IDBDatabase): Promise<CryptoKey> {
  const find = async (store: IDBObjectStore) => (await answerOf(store.get(KEY))) as CryptoKey | undefined;
  const earlier = await find(database.transaction(STORE).objectStore(STORE));
  if (earlier) return earlier;
  const fresh = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, ['encrypt', 'decrypt']);
  const store = database.transaction(STORE, 'readwrite').objectStore(STORE);
  const known = await find(store);
  if (known) return known;
  store.add(fresh, KEY);
  await endOf(store);
  return fresh;
}

async function openPlace() {
  const database = await openDatabase();
  return { database, key: await keyOf(database) };
}

type Place = Awaited<ReturnType<typeof openPlace>>;

/** Browsers close their database while a phone sleeps, and some then leave it without an answer: opened anew, it is there again. */
function placeOpenedAnew() {
  let place = openPlace();
  return async <Result>(work: (place: Place) => Promise<Result>): Promise<Result> => {
    const tried = place;
    try {
      return await work(await tried);
    } catch {
      tried.then(({ database }) => database.close()).catch(() => undefined);
      await new Promise((done) => setTimeout(done, PAUSE_MS));
      if (place === tried) place = openPlace();
      return work(await place);
    }
  };
}

async function browserSecrets(): Promise<SecretStore> {
  const inPlace = placeOpenedAnew();
  await inPlace(async () => undefined);
  const channel = new BroadcastChannel(DATABASE);
  const entryOf = (name: string) => `secret:${name}`;
  const storeOf = ({ database }: Place, mode: IDBTransactionMode) =>
    database.transaction(STORE, mode).objectStore(STORE);
  return {
    isPersistent: true,
    read: (name) =>
      inPlace(async (place) => {
        const found = (await answerOf(storeOf(place, 'readonly').get(entryOf(name)))) as Enciphered | undefined;
        if (!found) return undefined;
        const plain = await crypto.subtle.decrypt({ name: algorithm, iv: found.iv }, place.key, found.data);
        return new TextDecoder().decode(plain);
      }),
    async write(name, text) {
      await inPlace(async (place) => {
        const iv = crypto.getRandomValues(new Uint8Array(12));
        const plain = text === undefined ? undefined : new TextEncoder().encode(text);
        const data = plain && (await crypto.subtle.encrypt({ name: algorithm, iv }, place.key, plain));
        const store = storeOf(place, 'readwrite');
        if (data) store.put({ iv, data } satisfies Enciphered, entryOf(name));
        else store.delete(entryOf(name));
        await endOf(store);
      });
      channel.postMessage('written');
    },
    onOtherWrite: (listener) => {
      channel.onmessage = listener;
    },
  };
}

/** A private window or an address without encryption has no place to keep secrets. */
export const openSecrets = () => browserSecrets().catch(memorySecrets);
