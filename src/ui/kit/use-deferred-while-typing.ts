// `useDeferredWhileTyping` gives the newest value, but keeps the one before for as long as the user types: a slow phone has no time for both
// the keys and a long list, which what is typed is about to change again. Whatever shows the value is drawn in parts.
import { startTransition, useEffect, useState } from 'react';

/** In milliseconds: whoever has emptied a field may be done, or go on at once. */
const CLEARED_IDLE_MS = 150;
/** The same for the first answers to come with the search. */
const ANSWER_MS = 50;

let idleAt = 0;

/** A search begins `delay` milliseconds after the last letter. */
export function useDeferredWhileTyping<Value extends object>(latest: Value, delay: number): Value {
  const [settled, setSettled] = useState(latest);
  useEffect(() => {
    const letter = (event: Event) => {
      if (!(event instanceof InputEvent)) return; // a switch was tapped
      idleAt = performance.now() + ((event.target as HTMLInputElement).value ? delay + ANSWER_MS : CLEARED_IDLE_MS);
    };
    const other = () => {
      idleAt = 0;
    };
    addEventListener('keydown', other, true); // a letter follows most of them; "Enter" waits for nothing
    addEventListener('pointerdown', other, true);
    addEventListener('input', letter, true);
    return () => {
      removeEventListener('keydown', other, true);
      removeEventListener('pointerdown', other, true);
      removeEventListener('input', letter, true);
    };
  }, [delay]);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const update = () => {
      const isInField = document.activeElement instanceof HTMLInputElement; // "back" may have closed it
      const rest = isInField ? idleAt - performance.now() : 0;
      if (rest > 0) timer = setTimeout(update, rest);
      else startTransition(() => setSettled(latest));
    };
    update();
    return () => clearTimeout(timer);
  }, [latest]);
  return settled;
}
