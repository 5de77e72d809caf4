// Loads the result of an operation that the cache doesn't keep: `useResult('transactions', { pages: 1 })`.
import { useCallback, useEffect, useState } from 'react';
import type { OperationArgs, OperationName, OperationResult } from '../data/operations';
import { onResume } from './on-resume';
import { operate } from './use-store';

interface Answer<Result> {
  /** The arguments that it belongs to. */
  key: string | undefined;
  result?: Result;
  error?: unknown;
  isFetching: boolean;
}

/** The last result stays while a newer one loads, and if that fails. */
type Loaded<Result> = Omit<Answer<Result>, 'key'> & { refresh: () => void };

const nothing = { key: undefined, isFetching: false };

/** In milliseconds, after a failure. */
const RETRY_MS = 20_000;

/** Waits while `args` are undefined. Refetches when they change or the app comes to the front, and a while after a failure. */
export function useResult<Name extends OperationName>(
  name: Name,
  args: OperationArgs<Name> | undefined,
): Loaded<OperationResult<Name>> {
  const key = args === undefined ? undefined : JSON.stringify([name, args]);
  const [answer, setAnswer] = useState<Answer<OperationResult<Name>>>(nothing);
  const [turn, setTurn] = useState({ isWanted: false });
  const refresh = useCallback(() => setTurn({ isWanted: true }), []);
  const refetch = useCallback(() => setTurn({ isWanted: false }), []);
  useEffect(() => onResume(refetch), [refetch]);
  useEffect(() => {
    const timer = answer.error && !answer.isFetching ? setTimeout(refetch, RETRY_MS) : undefined;
    return () => clearTimeout(timer);
  }, [answer, refetch]);
  useEffect(() => {
    if (key === undefined) return;
    let isCurrent = true;
    const update = (news: Partial<Answer<OperationResult<Name>>>) =>
      isCurrent && setAnswer((last) => ({ ...(last.key === key ? last : nothing), key, isFetching: false, ...news }));
    update({ isFetching: true, ...(turn.isWanted && { error: undefined }) }); // the user sees that the retry has begun
    const [asked, given] = JSON.parse(key) as [Name, OperationArgs<Name>];
    operate(asked, given).then(
      (result) => update({ result, error: undefined }),
      (error: unknown) => update({ error }),
    );
    return () => {
      isCurrent = false;
    };
  }, [key, turn]);
  const { key: _, ...current } = answer.key === key ? answer : { ...nothing, isFetching: key !== undefined };
  return { ...current, refresh };
}
