/** Gives the phone's status bar the colour of what lies under it, as long as that is there: the system picks readable icons. */
export function matchStatusBar(element: HTMLElement | null) {
  const meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  if (!element || !meta) return;
  const before = meta.content;
  meta.content = getComputedStyle(element).backgroundColor;
  return () => {
    meta.content = before;
  };
}
