// `useKeptFocus` keeps the keyboard in a list when other rows take the place of the one that it stood on: it goes on with the
// first that is drawn.
import { type FocusEvent, useLayoutEffect, useRef } from 'react';

/** Its last button is what the list is for: it takes the player. */
export function focusFirstRow(list: Element | null) {
  const row = list?.querySelector('[role="rowgroup"] > [role="row"]');
  [...(row?.querySelectorAll<HTMLElement>('button:enabled') ?? [])].at(-1)?.focus();
}

export function useKeptFocus<Element extends HTMLElement>(rows: readonly unknown[]) {
  const list = useRef<Element>(null);
  const isInside = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only other rows can have taken the focus away
  useLayoutEffect(() => {
    if (!isInside.current || list.current?.contains(document.activeElement)) return;
    focusFirstRow(list.current);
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
