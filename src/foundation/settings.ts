// Small things that a user has set or seen, such as the layout of a list or a message that is shown once.
import { useState } from 'react';
import type { DialogMemory } from '../ui/kit/confirm-dialog';
import { type Content, type OverlayOptions, showAppModal } from '../ui/kit/overlays';
import { whileHere } from './navigation/navigation';
import { knownScope, useSeasonScope } from './season/scope';
import { operate, readOnce, useStore } from './store/use-store';

/** Undefined while it loads, null if it isn't set. A flag is set if its text isn't empty. */
export function useSetting(key: string): string | null | undefined {
  const { rows, status } = useStore('settings', useSeasonScope());
  const value = status === 'loading' ? undefined : (rows.find(({ id }) => id === key)?.value ?? null);
  // Settings are the same in every season: while those of another season load, the last value is shown.
  const [last, setLast] = useState(value);
  if (value !== undefined && value !== last) setLast(value);
  return value === undefined ? last : value;
}

export const saveSetting = async (key: string, value: string) =>
  operate('saveSetting', { ...(await knownScope()), key, value });

const isSetIn = (rows: readonly { id: string; value: string }[], key: string) =>
  rows.some(({ id, value }) => id === key && value);

/** For a question that isn't asked again after a "yes": `showConfirmDialog({ …, memory: dialogMemory('over-budget') })`. */
export function dialogMemory(id: string): DialogMemory {
  const key = `dialog:${id}`;
  const isSet = async () => isSetIn((await readOnce('settings', await knownScope())).rows, key);
  return { isSet, set: () => saveSetting(key, 'true') };
}

const modalKey = (name: string) => `modal:${name}`;

/** Waits until the back end has sent what was seen on other devices. If it can't be reached, nothing counts as unseen. */
export async function isModalUnseen(name: string): Promise<boolean> {
  const settings = await readOnce('settings', await knownScope(), 'localDataFirst', ({ isFetched, error, rows }) =>
    Boolean(isFetched || error || isSetIn(rows, modalKey(name))),
  );
  return settings.isFetched && !isSetIn(settings.rows, modalKey(name));
}

export const markModalSeen = (name: string) => saveSetting(modalKey(name), 'true').catch((error) => reportError(error));

const showing = new Set<string>();

/** Like `showAppModal`, for what a user sees only once on all devices: a tour, an announcement. */
export async function showModalOnce<Result>(
  name: string,
  content: Content<Result>,
  options?: OverlayOptions,
): Promise<Result | undefined> {
  const key = modalKey(name);
  if (showing.has(key)) return undefined;
  showing.add(key);
  try {
    if (!(await whileHere(isModalUnseen(name)))) return undefined;
    const result = await showAppModal(content, { ...options, name });
    await markModalSeen(name);
    return result;
  } finally {
    showing.delete(key);
  }
}
