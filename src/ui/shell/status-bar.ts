/** Gives the phone's status bar the colour of what lies under it, as long as that is there: the system picks readable icons. */
export function matchStatusBar(element: HTMLElement | null) {
  const meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  if (!element || !meta) return;
  const before = meta.content;
  // With the next frame, which works the styles out anyway.
  const frame = requestAnimationFrame(() => {
    meta.content = getComputedStyle(element).backgroundColor;
  });
  return () => {
    cancelAnimationFrame(frame);
    meta.content = before;
  };
}
