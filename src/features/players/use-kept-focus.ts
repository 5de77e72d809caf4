// `useKeptFocus` keeps the focus in a list: if the row that has it is removed, the first row gets it.
import { type FocusEvent, useLayoutEffect, useRef } from 'react';

/** The last button of the row gets the focus, such as the one that chooses the player. */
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
    /** Not called if a row is removed that has the focus. */
    onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => {
      isInside.current = currentTarget.contains(relatedTarget);
    },
  };
}
