/** Reports how many pixels of the page's header stay in sight, now and whenever that changes. */
export function watchHeaderHeight(onHeight: (height: number) => void) {
  const header = document.querySelector<HTMLElement>('[data-page-header]');
  if (!header) return;
  const observer = new ResizeObserver(() => {
    const visiblePart = header.offsetHeight ? header : header.firstElementChild; // in a low window only its title bar
    onHeight(visiblePart?.clientHeight ?? 0);
  });
  observer.observe(header);
  return () => observer.disconnect();
}
