// `watchKeyboard` tells whether a phone's keyboard takes the lower part of the screen. No browser says so by itself: some make the page
// lower then, others only what is seen of it.

/** No keyboard is lower. A browser's own bars are, and come and go, too. */
const MIN_KEYBOARD_HEIGHT = 120;
const events = ['resize', 'focusin', 'focusout'];

/** Returns what ends it. */
export function watchKeyboard(onChange: (isOpen: boolean) => void): () => void {
  let full = { width: 0, height: 0 };
  let isOpen = false;
  const check = () => {
    const visibleHeight = visualViewport ? visualViewport.height * visualViewport.scale : innerHeight;
    const turned = isOpen ? visibleHeight + 2 * MIN_KEYBOARD_HEIGHT : 0; // turned meanwhile, it tells its height once the keyboard has closed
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
