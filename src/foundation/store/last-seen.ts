// Each time the page is hidden, stores what it shows. If the app is opened again soon, as after a phone has discarded the page, it shows
// that at once, while the worker still opens the cache.
import type { accountReads } from '../../data/reads/account-reads';
import type { userReads } from '../../data/reads/user-reads';
import { forAllTabs } from '../../platform/storage';
import type { RowArray, Shape } from '../../shared/rows';
import { signedOut } from '../../shared/session-info';
import { currentSession, onSessionChange, setSession } from './session';

export interface SeenList {
  shape: Shape;
  rows: readonly RowArray[];
}

interface LastSeen {
  /** Another build of the app may want other columns. */
  build: string;
  time: number;
  userId: string;
  lists: [key: string, list: SeenList][];
}

const STORAGE_KEY = 'last-seen';
const build = import.meta.url;
/** Older lists may be too outdated to be shown even for a moment. */
const KEEP_MS = 15 * 60_000;
const MAX_CHARACTERS = 500_000;
/** As many rows as the tallest window shows. */
const SCREENFUL = 40;

/** The user's account data isn't stored here: others who use the phone could read it long after the last visit. */
const isPersonal: Record<keyof typeof accountReads | keyof typeof userReads, boolean> = {
  account: true,
  accountAddress: true,
  accountDocuments: true,
  accountUser: true,
  countries: false,
  devices: true,
  gameUser: true,
  notificationActivations: true,
  notificationPermissions: true,
  notificationSubscriptions: true,
  settings: false,
};
const readNameOf = (key: string) => key.split(':')[0] as keyof typeof isPersonal;

let lists = new Map<string, SeenList>();

/** Returns each list once: a later read is answered from the cache. */
export function takeSeenList(key: string): SeenList | undefined {
  const found = lists.get(key);
  lists.delete(key);
  return found;
}

/** Called once, before the first page is rendered. Returns whether a user was signed in at the last visit. */
export function startFromLastSeen(): boolean {
  const found = recall();
  if (!found) return wasSignedIn();
  const { userId } = found;
  lists = new Map(found.lists);
  setSession({ ...signedOut, userId, wasChangedElsewhere: true });
  onSessionChange((session) => {
    if (session?.userId !== userId) lists.clear();
  });
  return true;
}

/** Stores nothing while the user is signed out. A sign-in or sign-out in any tab deletes what is stored. */
export function keepLastSeen(shownLists: () => LastSeen['lists']) {
  document.addEventListener('visibilitychange', () => {
    const userId = currentSession()?.userId;
    if (document.visibilityState === 'hidden' && userId)
      keep({ build, time: Date.now(), userId, lists: shownLists().filter(([key]) => !isPersonal[readNameOf(key)]) });
  });
  onSessionChange((session, earlier) => {
    if (earlier && session?.userId !== earlier.userId) keep(undefined);
  });
}

/** Whether a user was signed in at the last visit. */
export const wasSignedIn = () => forAllTabs.findText(STORAGE_KEY) !== undefined;

function recall(): LastSeen | undefined {
  const found = forAllTabs.find<LastSeen>(STORAGE_KEY);
  return found?.build === build && Math.abs(Date.now() - found.time) < KEEP_MS ? found : undefined;
}

const keep = (seen: LastSeen | undefined) =>
  forAllTabs.keepText(STORAGE_KEY, seen && (textOf(seen) ?? textOf({ ...seen, lists: seen.lists.map(firstRows) })));

/** Undefined if the text is too long. */
function textOf(seen: LastSeen) {
  const text = JSON.stringify(seen);
  return text.length < MAX_CHARACTERS ? text : undefined;
}

const firstRows = ([key, { shape, rows }]: LastSeen['lists'][number]): LastSeen['lists'][number] => [
  key,
  { shape, rows: rows.slice(0, SCREENFUL) },
];
