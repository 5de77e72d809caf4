// What a user has begun and not saved, such as the picks of a team, by what it is about. After a reload, or when a phone has closed the
// app, `findWork` has it again. Nobody else ever gets it, nor another tab while this one is open: where two of them work on the same,
// only one finds it again.
import { forAllTabs } from '../platform/storage';
import { currentSession, onSessionChange } from './session';

const STORED_AS = 'unsaved-work';
/** Who picks a team while making a game has two at once. What nobody goes on with is pushed out by what comes later. */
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
/** What this tab works on, each with what ends it. */
const underWay = new Map<string, () => void>();

function begin(about: string) {
  if (underWay.has(about)) return;
  const end = new Promise<void>((done) => underWay.set(about, done));
  void navigator.locks?.request(lockOf(about), () => end);
}

/** Another tab may still be at it: then it isn't to be had. Nothing at once where there is nothing. */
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

/** With nothing, what this tab has kept of it goes: it is saved, or given up. */
export function keepWork(about: string, item: unknown) {
  const userId = currentSession()?.userId;
  if (!userId || (item === undefined && !underWay.has(about))) return;
  const others = ownItems().filter(([key]) => key !== about);
  store({ userId, items: item === undefined ? others : [...others, [about, item] as const].slice(-MOST) });
  if (item !== undefined) return begin(about);
  underWay.get(about)?.();
  underWay.delete(about);
}

/** Whoever was signed out by a back end may go on after the next log-in. */
export async function forgetWorkOfOthers() {
  const check = () => {
    const [work, session] = [recall(), currentSession()];
    if (work && session && (session.userId ? session.userId !== work.userId : !session.isEnded)) store(undefined);
  };
  check();
  onSessionChange(check);
}
