// What a user has begun and not saved, such as the picks of a team, by what it is about. A phone that closes the app forgets its
// pages, but not this: `findWork` has it again. Nobody else ever gets it.
import { currentSession, onSessionChange } from './session';

const STORED_AS = 'unsaved-work';
/** Who picks a team while making a game has two at once. What nobody goes on with is pushed out by what comes later. */
const MOST = 5;

interface Work {
  userId: string;
  items: (readonly [about: string, item: unknown])[];
}

// A browser that keeps nothing forgets it with the page.

function recall(): Work | undefined {
  try {
    return JSON.parse(localStorage.getItem(STORED_AS) ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

function store(work: Work | undefined) {
  try {
    if (work?.items.length) localStorage.setItem(STORED_AS, JSON.stringify(work));
    else localStorage.removeItem(STORED_AS);
  } catch {}
}

function ownItems() {
  const work = recall();
  return work && work.userId === currentSession()?.userId ? work.items : [];
}

export const findWork = <Item>(about: string) => ownItems().find(([key]) => key === about)?.[1] as Item | undefined;

/** Nothing is kept any more of what is saved or given up. */
export function keepWork(about: string, item: unknown) {
  const userId = currentSession()?.userId;
  const others = ownItems().filter(([key]) => key !== about);
  if (userId) store({ userId, items: item === undefined ? others : [...others, [about, item] as const].slice(-MOST) });
}

/** Whoever was signed out by a back end may go on after the next log-in. */
export async function forgetWorkOfOthers() {
  const look = () => {
    const [work, session] = [recall(), currentSession()];
    if (work && session && (session.userId ? session.userId !== work.userId : !session.isEnded)) store(undefined);
  };
  look();
  onSessionChange(look);
}
