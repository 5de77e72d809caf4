// Whether the data worker can do its work, which it can't without its cache.
import { create } from 'zustand';

type Condition = 'starting' | 'fine' | 'broken' | 'retrying';

export const useWorkerCondition = create<Condition>(() => 'starting');

export const setWorkerCondition = (condition: Condition) => useWorkerCondition.setState(condition, true);

/** Resolves once the cache has answered for the first time, or can't: by then, the first page has nearly all that it needs. */
export const firstAnswer = new Promise<void>((resolve) => {
  const stop = useWorkerCondition.subscribe(() => {
    stop();
    resolve();
  });
});
