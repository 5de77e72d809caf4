// Whether the host app, which embeds this one, could sign in its user here.
import { create } from 'zustand';

/**
 * `barred`: the account is closed or suspended. `reason`: the back end's message if the account isn't verified. `refused`: the sign-in has
 * failed for any other reason, or sessions end as soon as they begin.
 */
type Condition = 'fine' | 'refused' | 'barred' | { reason: string };

export const useHostCondition = create<Condition>(() => 'fine');
export const setHostCondition = (condition: Condition) => useHostCondition.setState(condition, true);
