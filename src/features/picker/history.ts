// Undo and redo as lists of states: `undo(history)` gives the history as it is then.

export interface History<State> {
  /** The oldest first. */
  past: readonly State[];
  present: State;
  /** The next to be redone last. */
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

/** Back to the first state; redoing walks forward through all of them. */
export function undoAll<State>(history: History<State>): History<State> {
  const { past, present, future } = history;
  if (!past.length) return history;
  return { past: [], present: past[0] as State, future: [...future, present, ...past.slice(1).reverse()] };
}
