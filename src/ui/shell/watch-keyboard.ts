// `watchKeyboard` reports whether a phone's keyboard is open. Browsers have no event for that: some make the page lower, others only
// its visible part.

/** In pixels. The browser's own bars, which also come and go, are lower. */
const MIN_KEYBOARD_HEIGHT = 120;
const events = ['resize', 'focusin', 'focusout'];

/** Returns a function that stops it. */
export function watchKeyboard(onChange: (isOpen: boolean) => void): () => void {
  let fullSize = { width: 0, height: 0 };
  let isOpen = false;
  const check = () => {
    const visibleHeight = visualViewport ? visualViewport.height * visualViewport.scale : innerHeight;
    const turnedHeight = isOpen ? visibleHeight + 2 * MIN_KEYBOARD_HEIGHT : 0; // a guess until the keyboard closes
    const fullHeight = fullSize.width === innerWidth ? fullSize.height : turnedHeight;
    fullSize = { width: innerWidth, height: Math.max(fullHeight, innerHeight, visibleHeight) };
    const isTyping = document.activeElement?.matches('input, textarea, [contenteditable]') ?? false;
    isOpen = isTyping && fullSize.height - visibleHeight >= MIN_KEYBOARD_HEIGHT;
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
