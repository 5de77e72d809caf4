// Restores the scroll position of a page to which "back" leads. The browser does so itself if the page is tall enough at once; a list
// that is still loading makes it tall enough a moment later.

let entry: { scrollTop?: number } = {};
let pendingTop: number | undefined;

/** Called with each history entry that is shown. Its `scrollTop` is restored, then kept up to date. */
export function followScroll(shownEntry: typeof entry) {
  entry = shownEntry;
  pendingTop = entry.scrollTop || undefined;
}

/** Called once, when the app starts. `onUserAction` is called whenever the user taps, types or scrolls. */
export function watchScroll({ onUserAction = () => {} } = {}) {
  addEventListener(
    'scroll',
    () => {
      if (pendingTop !== undefined && Math.abs(scrollY - pendingTop) > 1) return; // the page isn't tall enough yet
      // Until the page is complete, the browser itself may scroll to the position from before a reload.
      if (pendingTop === undefined && scrollY > 0 && document.readyState === 'complete') onUserAction();
      pendingTop = undefined;
      entry.scrollTop = scrollY;
    },
    { passive: true },
  );
  // Any input cancels a pending restore.
  for (const eventType of ['wheel', 'touchstart', 'pointerdown', 'keydown', 'input'])
    addEventListener(
      eventType,
      () => {
        pendingTop = undefined;
        onUserAction();
      },
      { capture: true, passive: true },
    );
  new ResizeObserver(() => {
    if (pendingTop && document.documentElement.scrollHeight - innerHeight >= pendingTop) scrollTo(0, pendingTop);
  }).observe(document.body);
}
