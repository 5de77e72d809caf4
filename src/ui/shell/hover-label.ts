// Names the icon of a rail under the pointer or the focus, beside the rail: inside it there is no room for words.
import { type SyntheticEvent, useEffect, useState } from 'react';

const DELAY = 350;

interface HoverLabel {
  text: string;
  /** In pixels from the window's upper edge, of the middle. */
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
    const timer = setTimeout(() => setDue(true), DELAY);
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
