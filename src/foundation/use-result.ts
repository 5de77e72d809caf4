// Shows what an operation answers where the cache doesn't keep it: `useResult('transactions', { page: 1 })`.
import { useEffect, useReducer, useState } from 'react';
import type { OperationArgs, OperationName, OperationResult } from '../data/operations';
import { operate } from './use-store';

interface Answer<Result> {
  /** The arguments that it belongs to. */
  key: string | undefined;
  result?: Result;
  error?: unknown;
  isFetching: boolean;
}

/** The last result stays while a newer one is on its way, and when that fails. */
export type Loaded<Result> = Omit<Answer<Result>, 'key'> & { refresh: () => void };

const nothing = { key: undefined, isFetching: false };

function onResume(listener: () => void) {
  const tell = () => document.visibilityState === 'visible' && listener();
  document.addEventListener('visibilitychange', tell);
  return () => document.removeEventListener('visibilitychange', tell);
}

/** Asks anew when the arguments change and each time the app comes back. With `undefined` as its arguments it waits, as for a sign-in. */
export function useResult<Name extends OperationName>(
  name: Name,
  args: OperationArgs<Name> | undefined,
): Loaded<OperationResult<Name>> {
  const key = args === undefined ? undefined : JSON.stringify([name, args]);
  const [answer, setAnswer] = useState<Answer<OperationResult<Name>>>(nothing);
  const [turn, refresh] = useReducer((count: number) => count + 1, 0);
  useEffect(() => onResume(refresh), []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each turn asks again
  useEffect(() => {
    if (key === undefined) return;
    let isCurrent = true;
    const tell = (news: Partial<Answer<OperationResult<Name>>>) =>
      isCurrent && setAnswer((last) => ({ ...(last.key === key ? last : nothing), key, isFetching: false, ...news }));
    tell({ isFetching: true });
    const [asked, given] = JSON.parse(key) as [Name, OperationArgs<Name>];
    operate(asked, given).then(
      (result) => tell({ result, error: undefined }),
      (error: unknown) => tell({ error }),
    );
    return () => {
      isCurrent = false;
    };
  }, [key, turn]);
  const { key: _, ...current } = answer.key === key ? answer : { ...nothing, isFetching: key !== undefined };
  return { ...current, refresh };
}
