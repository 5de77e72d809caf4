// Stores unsaved work, such as the picks of a team, under a key. After a reload, or when a phone has closed the app, `findWork`
// returns it: never to another user, nor to another tab while this one is open. If two tabs work on the same thing, only one finds its
// work again.
import { forAllTabs } from '../platform/storage';
import { currentSession, onSessionChange } from './store/session';

const STORED_AS = 'unsaved-work';
/** A user who picks a team while creating a game needs two. Abandoned work is pushed out by newer work. */
const MAX_ITEMS = 5;

interface Work {
  userId: string;
  items: (readonly [key: string, item: unknown])[];
}

const recall = () => forAllTabs.find<Work>(STORED_AS);
const store = (work: Work | undefined) => forAllTabs.keep(STORED_AS, work?.items.length ? work : undefined);

function ownItems() {
  const work = recall();
  return work && work.userId === currentSession()?.userId ? work.items : [];
}

const lockNameOf = (key: string) => `${STORED_AS}:${key}`;
/** Functions that release the locks, by the key of the work that this tab has begun. */
const lockReleases = new Map<string, () => void>();

function takeLock(key: string) {
  if (lockReleases.has(key)) return;
  const end = new Promise<void>((done) => lockReleases.set(key, done));
  void navigator.locks?.request(lockNameOf(key), () => end);
}

/** Undefined if nothing is stored. Resolves to undefined while another tab works on the same thing. */
export function findWork<Item>(key: string): Promise<Item | undefined> | undefined {
  const found = ownItems().find(([storedKey]) => storedKey === key);
  if (!found) return undefined;
  const take = async () => {
    const { held = [] } = (await navigator.locks?.query()) ?? {};
    if (!lockReleases.has(key) && held.some(({ name }) => name === lockNameOf(key))) return undefined;
    takeLock(key);
    return found[1] as Item;
  };
  return take();
}

/** Without an item, deletes what this tab has stored: the work is saved, or discarded. */
export function keepWork(key: string, item: unknown) {
  const userId = currentSession()?.userId;
  if (!userId || (item === undefined && !lockReleases.has(key))) return;
  const others = ownItems().filter(([storedKey]) => storedKey !== key);
  store({ userId, items: item === undefined ? others : [...others, [key, item] as const].slice(-MAX_ITEMS) });
  if (item !== undefined) return takeLock(key);
  lockReleases.get(key)?.();
  lockReleases.delete(key);
}

/** If a back end has ended the session, the work is kept for the same user's next sign-in. */
export async function forgetWorkOfOthers() {
  const check = () => {
    const [work, session] = [recall(), currentSession()];
    if (work && session && (session.userId ? session.userId !== work.userId : !session.isEnded)) store(undefined);
  };
  check();
  onSessionChange(check);
}
