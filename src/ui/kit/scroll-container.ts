/** The panel or sheet in which a list scrolls, else the window. */
export function scrollContainerOf(element: Element | null): Element | Window {
  for (let ancestor = element?.parentElement; ancestor; ancestor = ancestor.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(ancestor).overflowY)) return ancestor;
  }
  return window;
}
