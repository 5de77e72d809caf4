// `useDeferredWhileTyping` returns the latest value, but the previous one while the user types: a slow phone has no time for both the keys
// and a long list that the next letter changes again. New values are set in a transition.
import { startTransition, useEffect, useState } from 'react';

/** Milliseconds to wait after the field was emptied: the user may type on. */
const CLEARED_IDLE_MS = 150;
/** Milliseconds in which the first results of a search arrive. */
const ANSWER_MS = 50;

let idleAt = 0;

/** `delay`: milliseconds from the last letter to the search. */
export function useDeferredWhileTyping<Value extends object>(latest: Value, delay: number): Value {
  const [settled, setSettled] = useState(latest);
  useEffect(() => {
    const waitForPause = (event: Event) => {
      if (!(event instanceof InputEvent)) return; // from a switch, not a text field
      idleAt = performance.now() + ((event.target as HTMLInputElement).value ? delay + ANSWER_MS : CLEARED_IDLE_MS);
    };
    const endWait = () => {
      idleAt = 0;
    };
    addEventListener('keydown', endWait, true); // most keys also cause an `input` event; "Enter" doesn't, and ends the wait
    addEventListener('pointerdown', endWait, true);
    addEventListener('input', waitForPause, true);
    return () => {
      removeEventListener('keydown', endWait, true);
      removeEventListener('pointerdown', endWait, true);
      removeEventListener('input', waitForPause, true);
    };
  }, [delay]);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const update = () => {
      const isInField = document.activeElement instanceof HTMLInputElement; // "back" may have closed the search
      const remaining = isInField ? idleAt - performance.now() : 0;
      if (remaining > 0) timer = setTimeout(update, remaining);
      else startTransition(() => setSettled(latest));
    };
    update();
    return () => clearTimeout(timer);
  }, [latest]);
  return settled;
}
