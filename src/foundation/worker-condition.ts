// Whether the data worker can do its work, which it can't without its cache.
import { create } from 'zustand';

type Condition = 'starting' | 'fine' | 'broken' | 'retrying';

export const useWorkerCondition = create<Condition>(() => 'starting');

export const setWorkerCondition = (condition: Condition) => useWorkerCondition.setState(condition, true);

/** Comes when the cache has answered for the first time, or can't: nearly all that the first page needs is there by then. */
export const firstAnswer = new Promise<void>((resolve) => {
  const stop = useWorkerCondition.subscribe(() => {
    stop();
    resolve();
  });
});
