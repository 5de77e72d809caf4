/** Gives the phone's status bar the element's colour until the returned function is called. The system picks readable icons. */
export function matchStatusBar(element: HTMLElement | null) {
  const meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  if (!element || !meta) return;
  const previousColor = meta.content;
  // In the next frame, which computes the styles anyway.
  const frame = requestAnimationFrame(() => {
    meta.content = getComputedStyle(element).backgroundColor;
  });
  return () => {
    cancelAnimationFrame(frame);
    meta.content = previousColor;
  };
}
