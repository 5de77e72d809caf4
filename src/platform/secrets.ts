// Stores secrets, such as the tokens of the signed-in user: encrypted in the browser's database, with a key that no script can read,
// or in memory where that fails.

export interface SecretStore {
  /** False where nothing outlives the page. */
  readonly isPersistent: boolean;
  read(name: string): Promise<string | undefined>;
  /** Without a text, deletes the secret. */
  write(name: string, text: string | undefined): Promise<void>;
  /** Calls the listener when another tab has written. */
  onOtherWrite(listener: () => void): void;
}

/** With a `fault`, the browser may hold secrets that can't be read: until the first write, `read` throws it. */
export function memorySecrets(fault?: unknown): SecretStore {
  const texts = new Map<string, string>();
  let readError = fault;
  return {
    isPersistent: false,
    async read(name) {
      if (readError) throw readError;
      return texts.get(name);
    },
    async write(name, text) {
      readError = undefined;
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

interface Encrypted {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** Some browsers open their database and then never answer. */
const DATABASE_TIMEOUT_MS = 5000;
/** A phone that has just woken up may need a moment to give its database back. */
const RETRY_MS = 300;

function withTimeout<Result>(listen: (resolve: (result: Result) => void, reject: (error: unknown) => void) => void) {
  return new Promise<Result>((resolve, reject) => {
    listen(resolve, reject);
    setTimeout(() => reject(new Error("The browser's database doesn't answer")), DATABASE_TIMEOUT_MS);
  });
}

const resultOf = <Result>(request: IDBRequest<Result>) =>
  withTimeout<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/**
 * Ends a transaction at once, and fails if there was no room. By itself, it ends when the worker has time, which may take seconds: a page
 * that is closed by then loses the change, and some browsers hold up the next transaction.
 */
const commit = ({ transaction }: IDBObjectStore) =>
  withTimeout<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
    transaction.commit();
  });

function openDatabase(): Promise<IDBDatabase> {
  const request = indexedDB.open(DATABASE, 1);
  request.onupgradeneeded = () => request.result.createObjectStore(STORE);
  return resultOf(request);
}

/** Two tabs that start at the same time must share one key: the second one uses that of the first. */
async function keyOf(database: IDBDatabase): Promise<CryptoKey> {
  const find = async (store: IDBObjectStore) => (await resultOf(store.get(KEY))) as CryptoKey | undefined;
  const storedKey = await find(database.transaction(STORE).objectStore(STORE));
  if (storedKey) return storedKey;
  const newKey = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, ['encrypt', 'decrypt']);
  const store = database.transaction(STORE, 'readwrite').objectStore(STORE);
  const keyOfOtherTab = await find(store);
  if (keyOfOtherTab) return keyOfOtherTab;
  store.add(newKey, KEY);
  await commit(store);
  return newKey;
}

async function openVault() {
  const database = await openDatabase();
  return { database, key: await keyOf(database) };
}

type Vault = Awaited<ReturnType<typeof openVault>>;

/** Reopens the database after a failure, and retries: browsers close it while a phone sleeps, and some then never answer. */
function reopeningVault() {
  let vault = openVault();
  return async <Result>(work: (vault: Vault) => Promise<Result>): Promise<Result> => {
    const triedVault = vault;
    try {
      return await work(await triedVault);
    } catch {
      triedVault.then(({ database }) => database.close()).catch(() => undefined);
      await new Promise((done) => setTimeout(done, RETRY_MS));
      if (vault === triedVault) vault = openVault();
      return work(await vault);
    }
  };
}

async function browserSecrets(): Promise<SecretStore> {
  const withVault = reopeningVault();
  await withVault(async () => undefined);
  const channel = new BroadcastChannel(DATABASE);
  const entryOf = (name: string) => `secret:${name}`;
  const storeOf = ({ database }: Vault, mode: IDBTransactionMode) =>
    database.transaction(STORE, mode).objectStore(STORE);
  return {
    isPersistent: true,
    read: (name) =>
      withVault(async (vault) => {
        const encrypted = (await resultOf(storeOf(vault, 'readonly').get(entryOf(name)))) as Encrypted | undefined;
        if (!encrypted) return undefined;
        const plain = await crypto.subtle.decrypt({ name: algorithm, iv: encrypted.iv }, vault.key, encrypted.data);
        return new TextDecoder().decode(plain);
      }),
    async write(name, text) {
      await withVault(async (vault) => {
        const iv = crypto.getRandomValues(new Uint8Array(12));
        const plain = text === undefined ? undefined : new TextEncoder().encode(text);
        const data = plain && (await crypto.subtle.encrypt({ name: algorithm, iv }, vault.key, plain));
        const store = storeOf(vault, 'readwrite');
        if (data) store.put({ iv, data } satisfies Encrypted, entryOf(name));
        else store.delete(entryOf(name));
        await commit(store);
      });
      channel.postMessage('written');
    },
    onOtherWrite: (listener) => {
      channel.onmessage = listener;
    },
  };
}

/** In a private window, or without HTTPS, secrets may only be kept in memory. */
export const openSecrets = () => browserSecrets().catch(memorySecrets);
