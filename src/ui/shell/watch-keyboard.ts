// `watchKeyboard` reports whether a phone's keyboard is open. Browsers have no event for that: some make the page lower, others only
// its visible part.

/** In pixels. The browser's own bars, which also come and go, are lower. */
const MIN_KEYBOARD_HEIGHT = 120;
const events = ['resize', 'focusin', 'focusout'];

/** Returns a function that stops it. */
export function watchKeyboard(onChange: (isOpen: boolean) => void): () => void {
  let full = { width: 0, height: 0 };
  let isOpen = false;
  const check = () => {
    const visibleHeight = visualViewport ? visualViewport.height * visualViewport.scale : innerHeight;
    const turned = isOpen ? visibleHeight + 2 * MIN_KEYBOARD_HEIGHT : 0; // a guess for a phone that was turned, until the keyboard closes
    const before = full.width === innerWidth ? full.height : turned;
    full = { width: innerWidth, height: Math.max(before, innerHeight, visibleHeight) };
    const isTyping = document.activeElement?.matches('input, textarea, [contenteditable]') ?? false;
    isOpen = isTyping && full.height - visibleHeight >= MIN_KEYBOARD_HEIGHT;
    onChange(isOpen);
  };
  check();
  for (const event of events) addEventListener(event, check);
  visualViewport?.addEventListener('resize', check);
  return () => {
    for (const event of events) removeEventListener(event, check);
    visualViewport?.removeEventListener('resize', check);
  };
}
