// `useKeptFocus` keeps the keyboard in a list when other rows take the place of the one that it stood on: it goes on with the
// first that is drawn.
import { type FocusEvent, useLayoutEffect, useRef } from 'react';

export function useKeptFocus<Element extends HTMLElement>(rows: readonly unknown[]) {
  const list = useRef<Element>(null);
  const isInside = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only other rows can have taken the focus away
  useLayoutEffect(() => {
    if (!isInside.current || list.current?.contains(document.activeElement)) return;
    const controls = list.current
      ?.querySelector('[role="rowgroup"] > [role="row"]')
      ?.querySelectorAll<HTMLElement>('button:enabled');
    [...(controls ?? [])].at(-1)?.focus();
  }, [rows]);
  return {
    ref: list,
    onFocus: () => {
      isInside.current = true;
    },
    /** Isn't told of a row that goes with the focus on it. */
    onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => {
      isInside.current = currentTarget.contains(relatedTarget);
    },
  };
}
