// What the user has changed of the kinds of messages, until it is saved. It shows at once; changes that follow each other closely
// are saved together, and no save of a kind overtakes another. All this outlives the page.
import { create } from 'zustand';
import type { SeasonScope } from '../../data/remote';
import { saveBeforeSignOut } from '../../foundation/log-out';
import { operate } from '../../foundation/use-store';
import { type SubscriptionChange, withChange } from '../../shared/notifications';

/** What is changed within this time is saved together. */
const DEBOUNCE_MS = 500;

interface Subscription extends SeasonScope {
  id: string;
}

type Identity = Pick<Subscription, 'id' | 'competitionUuid'>;
const keyOf = ({ id, competitionUuid }: Identity) => `${competitionUuid}/${id}`;

interface Unsaved {
  subscription: Subscription;
  change: SubscriptionChange;
  /** Another change doesn't join it any more. */
  isSent: boolean;
  onRefused: (error: unknown) => void;
}

const useUnsaved = create<{ list: readonly Unsaved[] }>(() => ({ list: [] }));
const setList = (next: (list: readonly Unsaved[]) => readonly Unsaved[]) =>
  useUnsaved.setState(({ list }) => ({ list: next(list) }));

const changesOf = (list: readonly Unsaved[], key: string) =>
  list.filter(({ subscription }) => keyOf(subscription) === key);
const waitingOf = (key: string) => changesOf(useUnsaved.getState().list, key).find(({ isSent }) => !isSent);

/** A subscription as it will be once all is saved. */
export function useWithUnsavedChanges<Known extends Identity & SubscriptionChange>(known: Known | undefined) {
  const { list } = useUnsaved();
  return known && changesOf(list, keyOf(known)).reduce((form, { change }) => withChange(form, change), known);
}

const timers = new Map<string, ReturnType<typeof setTimeout>>();
/** By subscription, the end of its last save. */
const lastSaves = new Map<string, Promise<void>>();

/** Waits for `saveSoon` or `saveNow`, as while a thumb is still being dragged. */
export function queueChange(subscription: Subscription, change: SubscriptionChange, onRefused: Unsaved['onRefused']) {
  const waiting = waitingOf(keyOf(subscription));
  clearTimeout(timers.get(keyOf(subscription)));
  const next = { subscription, change: withChange(waiting?.change ?? {}, change), isSent: false, onRefused };
  setList((list) => [...list.filter((one) => one !== waiting), next]);
}

export function saveSoon(subscription: Subscription) {
  const key = keyOf(subscription);
  clearTimeout(timers.get(key));
  timers.set(key, setTimeout(saveNow, DEBOUNCE_MS, subscription));
}

export function saveNow(subscription: Subscription) {
  const key = keyOf(subscription);
  clearTimeout(timers.get(key));
  lastSaves.set(
    key,
    (lastSaves.get(key) ?? Promise.resolve()).then(() => send(key)),
  );
}

async function send(key: string, isLast = document.visibilityState === 'hidden') {
  const waiting = waitingOf(key);
  if (!waiting) return;
  const { subscription, onRefused } = waiting;
  // What is still on its way, when the app is closed, isn't among what the worker knows.
  const change = changesOf(useUnsaved.getState().list, key).reduce((all, one) => withChange(all, one.change), {});
  const sent = { ...waiting, isSent: true };
  setList((list) => list.map((one) => (one === waiting ? sent : one)));
  await operate('saveNotificationSubscription', { ...subscription, ...change, isLast }).catch(onRefused);
  setList((list) => list.filter((one) => one !== sent));
}

const forAllWaiting = (save: (subscription: Subscription) => unknown) => {
  for (const { subscription, isSent } of useUnsaved.getState().list) if (!isSent) void save(subscription);
};

/** Resolves when nothing is on its way any more. */
export function saveAll(): Promise<unknown> {
  forAllWaiting(saveNow);
  return Promise.all(lastSaves.values());
}
saveBeforeSignOut(saveAll);

/** For an app that is being closed: there is no time to wait for one's turn. */
export const saveAllAtOnce = () => forAllWaiting((subscription) => send(keyOf(subscription), true));
