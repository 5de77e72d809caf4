// Whether the data worker can do its work, which it can't without its cache.
import { create } from 'zustand';

type Condition = 'fine' | 'broken' | 'retrying';

export const useWorkerCondition = create<Condition>(() => 'fine');

export const setWorkerCondition = (condition: Condition) => useWorkerCondition.setState(condition, true);
