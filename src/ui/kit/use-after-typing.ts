// `useAfterTyping` gives the newest value, but keeps the one before for as long as the user types: a slow phone has no time for both
// the keys and a long list, which what is typed is about to change again. Whatever shows the value is drawn in parts.
import { startTransition, useEffect, useState } from 'react';

/** In milliseconds: whoever has emptied a field may be done, or go on at once. */
const PAUSE = 150;
/** The same for the first answers to come with the search. */
const ANSWER = 50;

let calmAt = 0;

/** A search begins `delay` milliseconds after the last letter. */
export function useAfterTyping<Value extends object>(latest: Value, delay: number): Value {
  const [taken, take] = useState(latest);
  useEffect(() => {
    const letter = (event: Event) => {
      if (!(event instanceof InputEvent)) return; // a switch was tapped
      calmAt = performance.now() + ((event.target as HTMLInputElement).value ? delay + ANSWER : PAUSE);
    };
    const other = () => {
      calmAt = 0;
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
    const look = () => {
      const isInField = document.activeElement instanceof HTMLInputElement; // "back" may have closed it
      const rest = isInField ? calmAt - performance.now() : 0;
      if (rest > 0) timer = setTimeout(look, rest);
      else startTransition(() => take(latest));
    };
    look();
    return () => clearTimeout(timer);
  }, [latest]);
  return taken;
}
