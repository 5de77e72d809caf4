// Undo and redo as lists of states. `undo(history)` returns the new history.

export interface History<State> {
  /** The oldest first. */
  past: readonly State[];
  present: State;
  /** The last one is redone first. */
  future: readonly State[];
}

export const startHistory = <State>(present: State): History<State> => ({ past: [], present, future: [] });

export const push = <State>(history: History<State>, next: State): History<State> =>
  next === history.present ? history : { past: [...history.past, history.present], present: next, future: [] };

export function undo<State>(history: History<State>): History<State> {
  const { past, present, future } = history;
  if (!past.length) return history;
  return { past: past.slice(0, -1), present: past.at(-1) as State, future: [...future, present] };
}

export function redo<State>(history: History<State>): History<State> {
  const { past, present, future } = history;
  if (!future.length) return history;
  return { past: [...past, present], present: future.at(-1) as State, future: future.slice(0, -1) };
}

/** Goes back to the first state. Redo then leads through all later ones. */
export function undoAll<State>(history: History<State>): History<State> {
  const { past, present, future } = history;
  if (!past.length) return history;
  return { past: [], present: past[0] as State, future: [...future, present, ...past.slice(1).reverse()] };
}
