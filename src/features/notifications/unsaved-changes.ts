// Changes to the kinds of messages that aren't saved yet. They are shown at once. Those that follow each other closely are saved
// together, and the saves of one kind run one after the other, also when the page has been left.
import { create } from 'zustand';
import type { SeasonScope } from '../../data/remote';
import { saveBeforeSignOut } from '../../foundation/sign-out';
import { operate } from '../../foundation/store/use-store';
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
  /** Once a change is sent, later ones are saved separately. */
  isSent: boolean;
  onRefused: (error: unknown) => void;
}

const useUnsaved = create<{ list: readonly Unsaved[] }>(() => ({ list: [] }));
const setList = (next: (list: readonly Unsaved[]) => readonly Unsaved[]) =>
  useUnsaved.setState(({ list }) => ({ list: next(list) }));

const changesOf = (list: readonly Unsaved[], key: string) =>
  list.filter(({ subscription }) => keyOf(subscription) === key);
const findUnsent = (key: string) => changesOf(useUnsaved.getState().list, key).find(({ isSent }) => !isSent);

/** A subscription as it will be once all is saved. */
export function useWithUnsavedChanges<Row extends Identity & SubscriptionChange>(subscription: Row | undefined) {
  const { list } = useUnsaved();
  return (
    subscription &&
    changesOf(list, keyOf(subscription)).reduce((form, { change }) => withChange(form, change), subscription)
  );
}

const timers = new Map<string, ReturnType<typeof setTimeout>>();
/** By subscription, the end of its last save. */
const lastSaves = new Map<string, Promise<void>>();

/** Keeps a change until `saveSoon` or `saveNow`, such as at the end of a drag. */
export function queueChange(subscription: Subscription, change: SubscriptionChange, onRefused: Unsaved['onRefused']) {
  const unsent = findUnsent(keyOf(subscription));
  clearTimeout(timers.get(keyOf(subscription)));
  const next = { subscription, change: withChange(unsent?.change ?? {}, change), isSent: false, onRefused };
  setList((list) => [...list.filter((one) => one !== unsent), next]);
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

async function send(key: string, isUrgent = document.visibilityState === 'hidden') {
  const unsent = findUnsent(key);
  if (!unsent) return;
  const { subscription, onRefused } = unsent;
  // Includes changes that are being sent: with `isUrgent`, the worker starts from its cache, which doesn't have them yet.
  const change = changesOf(useUnsaved.getState().list, key).reduce((all, one) => withChange(all, one.change), {});
  const sent = { ...unsent, isSent: true };
  setList((list) => list.map((one) => (one === unsent ? sent : one)));
  await operate('saveNotificationSubscription', { ...subscription, ...change, isUrgent }).catch(onRefused);
  setList((list) => list.filter((one) => one !== sent));
}

const forAllUnsent = (save: (subscription: Subscription) => unknown) => {
  for (const { subscription, isSent } of useUnsaved.getState().list) if (!isSent) void save(subscription);
};

/** Resolves when all saves have ended. */
export function saveAll(): Promise<unknown> {
  forAllUnsent(saveNow);
  return Promise.all(lastSaves.values());
}
saveBeforeSignOut(saveAll);

/** For an app that is being closed: there is no time to wait for earlier saves. */
export const saveAllAtOnce = () => forAllUnsent((subscription) => send(keyOf(subscription), true));
