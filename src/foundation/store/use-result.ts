// Loads the result of an operation that the cache doesn't keep: `useResult('transactions', { pages: 1 })`.
import { useCallback, useEffect, useState } from 'react';
import type { OperationArgs, OperationName, OperationResult } from '../../data/operations';
import { onResume } from './on-resume';
import { operate } from './use-store';

interface Answer<Result> {
  /** The operation and its arguments, as text. */
  key: string | undefined;
  result?: Result;
  error?: unknown;
  isFetching: boolean;
}

/** The last result stays while a newer one loads, and if that fails. */
type Loaded<Result> = Omit<Answer<Result>, 'key'> & { refresh: () => void };

const noAnswer = { key: undefined, isFetching: false };

/** After a failure. */
const RETRY_MS = 20_000;

/** Waits while `args` are undefined. Refetches when they change or the app comes to the front, and a while after a failure. */
export function useResult<Name extends OperationName>(
  name: Name,
  args: OperationArgs<Name> | undefined,
): Loaded<OperationResult<Name>> {
  const key = args === undefined ? undefined : JSON.stringify([name, args]);
  const [answer, setAnswer] = useState<Answer<OperationResult<Name>>>(noAnswer);
  const [attempt, setAttempt] = useState({ isByUser: false });
  const refresh = useCallback(() => setAttempt({ isByUser: true }), []);
  const refetch = useCallback(() => setAttempt({ isByUser: false }), []);
  useEffect(() => onResume(refetch), [refetch]);
  useEffect(() => {
    const timer = answer.error && !answer.isFetching ? setTimeout(refetch, RETRY_MS) : undefined;
    return () => clearTimeout(timer);
  }, [answer, refetch]);
  useEffect(() => {
    if (key === undefined) return;
    let isCurrent = true;
    const update = (news: Partial<Answer<OperationResult<Name>>>) =>
      isCurrent && setAnswer((last) => ({ ...(last.key === key ? last : noAnswer), key, isFetching: false, ...news }));
    update({ isFetching: true, ...(attempt.isByUser && { error: undefined }) }); // the user sees that the retry has begun
    const [operation, operationArgs] = JSON.parse(key) as [Name, OperationArgs<Name>];
    operate(operation, operationArgs).then(
      (result) => update({ result, error: undefined }),
      (error: unknown) => update({ error }),
    );
    return () => {
      isCurrent = false;
    };
  }, [key, attempt]);
  const { key: _, ...current } = answer.key === key ? answer : { ...noAnswer, isFetching: key !== undefined };
  return { ...current, refresh };
}
