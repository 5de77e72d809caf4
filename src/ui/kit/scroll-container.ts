/** The panel or sheet in which a list scrolls, else the window. */
export function scrollContainerOf(element: Element | null): Element | Window {
  for (let around = element?.parentElement; around; around = around.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(around).overflowY)) return around;
  }
  return window;
}
