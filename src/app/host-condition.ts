// Whether the app around this one could sign its user in here, and why not.
import { create } from 'zustand';

/** Whose account is closed or suspended is barred. A refusal may have a reason, in the back end's words. */
type Condition = 'fine' | 'refused' | 'barred' | { reason: string };

export const useHostCondition = create<Condition>(() => 'fine');
export const setHostCondition = (condition: Condition) => useHostCondition.setState(condition, true);
