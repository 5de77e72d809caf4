// Small things that a user has set or seen, such as the layout of a list or a message that is shown once.
import { operate, useStore } from './use-store';

/** Undefined while it isn't known yet, null when nothing is set. A flag is set when its text isn't empty. */
export function useSetting(key: string): string | null | undefined {
  const { rows, status } = useStore('settings', null);
  if (status === 'loading') return undefined;
  return rows.find(({ id }) => id === key)?.value ?? null;
}

export const saveSetting = (key: string, value: string) => operate('saveSetting', { key, value });
