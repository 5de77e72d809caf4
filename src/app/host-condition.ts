// Whether the app around this one could sign its user in here.
import { create } from 'zustand';

type Condition = 'fine' | 'refused';

export const useHostCondition = create<Condition>(() => 'fine');
export const setHostCondition = (condition: Condition) => useHostCondition.setState(condition, true);
