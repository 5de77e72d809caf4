// Stores unsaved work, such as the picks of a team, by what it is about. After a reload, or when a phone has closed the app, `findWork`
// returns it: never to another user, nor to another tab while this one is open. If two tabs work on the same thing, only one finds its
// work again.
import { forAllTabs } from '../platform/storage';
import { currentSession, onSessionChange } from './session';

const STORED_AS = 'unsaved-work';
/** A user who picks a team while creating a game needs two. Abandoned work is pushed out by newer work. */
const MOST = 5;

interface Work {
  userId: string;
  items: (readonly [about: string, item: unknown])[];
}

const recall = () => forAllTabs.find<Work>(STORED_AS);
const store = (work: Work | undefined) => forAllTabs.keep(STORED_AS, work?.items.length ? work : undefined);

function ownItems() {
  const work = recall();
  return work && work.userId === currentSession()?.userId ? work.items : [];
}

const lockOf = (about: string) => `${STORED_AS}:${about}`;
/** What this tab works on, with the functions that release the locks. */
const underWay = new Map<string, () => void>();

function begin(about: string) {
  if (underWay.has(about)) return;
  const end = new Promise<void>((done) => underWay.set(about, done));
  void navigator.locks?.request(lockOf(about), () => end);
}

/** Undefined if nothing is stored. Resolves to undefined while another tab works on it. */
export function findWork<Item>(about: string): Promise<Item | undefined> | undefined {
  const found = ownItems().find(([key]) => key === about);
  if (!found) return undefined;
  const take = async () => {
    const { held = [] } = (await navigator.locks?.query()) ?? {};
    if (!underWay.has(about) && held.some(({ name }) => name === lockOf(about))) return undefined;
    begin(about);
    return found[1] as Item;
  };
  return take();
}

/** Without an item, deletes what this tab has stored: the work is saved, or discarded. */
export function keepWork(about: string, item: unknown) {
  const userId = currentSession()?.userId;
  if (!userId || (item === undefined && !underWay.has(about))) return;
  const others = ownItems().filter(([key]) => key !== about);
  store({ userId, items: item === undefined ? others : [...others, [about, item] as const].slice(-MOST) });
  if (item !== undefined) return begin(about);
  underWay.get(about)?.();
  underWay.delete(about);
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
