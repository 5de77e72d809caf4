// The name of the rail's icon under the pointer or the focus, shown beside the rail, which has no room for words.
import { type SyntheticEvent, useEffect, useState } from 'react';

const DELAY_MS = 350;

interface HoverLabel {
  text: string;
  /** The middle of the label, in pixels from the window's upper edge. */
  top: number;
}

function labelOf(target: EventTarget): HoverLabel | undefined {
  const entry = target instanceof Element ? target.closest('a, button') : null;
  if (!entry?.textContent) return undefined;
  const { top, height } = entry.getBoundingClientRect();
  return { text: entry.querySelector('span:not([aria-hidden])')?.textContent ?? '', top: top + height / 2 };
}

export function useHoverLabel(isEnabled: boolean) {
  const [label, setLabel] = useState<HoverLabel>();
  const [isDue, setDue] = useState(false);
  const isActive = isEnabled && label !== undefined;

  useEffect(() => {
    if (!isActive) return;
    const timer = setTimeout(() => setDue(true), DELAY_MS);
    return () => {
      clearTimeout(timer);
      setDue(false);
    };
  }, [isActive]);

  const show = ({ target }: SyntheticEvent) => setLabel(labelOf(target));
  const hide = () => setLabel(undefined);
  const showFocus = (event: SyntheticEvent<Element>) =>
    (event.target as Element).matches(':focus-visible') && show(event);
  return {
    shown: isActive && isDue ? label : undefined,
    triggers: { onPointerOver: show, onPointerLeave: hide, onFocus: showFocus, onBlur: hide, onClick: hide },
  };
}
