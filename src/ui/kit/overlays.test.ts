/*
 * Drives the overlay store without a page: overlays are opened, then closed by their content, by
 * "back", by their screen or by their page, and the promises and the list are checked. The list is
 * shared by all the tests, so each one closes what it opened. Fake timers hold back the removal
 * that follows a closing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  type Close,
  closeOverlaysOfPage,
  closeOverlaysOfScreen,
  currentOverlays,
  goBackInTopOverlay,
  logOverlays,
  type OverlayOptions,
  showAppModal,
} from './overlays';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** Opens a modal, renders it as the host does, and returns its result and its content's `close`. */
function open(options?: OverlayOptions) {
  let close: Close<string> = () => {};
  const result = showAppModal<string>((closeContent) => {
    close = closeContent;
    return null;
  }, options);
  // The content receives `close` only when `render` runs. Without this call, `close` would stay
  // the empty function above and a result awaited after it would never come.
  currentOverlays().at(-1)?.render();
  return { result, close: (value?: string) => close(value) };
}

test('an overlay resolves to what it was first closed with, and is removed after its animation', async () => {
  const log: string[] = [];
  logOverlays((event, { modal }) => log.push(`${event} ${modal}`));

  const prizes = open({ name: 'game_prizes' });
  const unnamed = open();
  expect(goBackInTopOverlay()).toBe(true);
  expect(await unnamed.result).toBeUndefined();
  prizes.close('first');
  prizes.close('second');
  // The second value is dropped, because `close` does nothing once the overlay is no longer open.
  expect(await prizes.result).toBe('first');
  expect(goBackInTopOverlay()).toBe(false);
  expect(log).toEqual(['open_modal game_prizes', 'close_modal game_prizes']);

  expect(currentOverlays()).toHaveLength(2);
  vi.runAllTimers();
  expect(currentOverlays()).toHaveLength(0);
});

test('an overlay closes with its screen or its page, unless it outlives the page', async () => {
  const screen = { provide: () => null };
  const filters = open({ screen });
  const menu = open();
  const update = open({ outlivesPage: true });
  // Counts by `open`, since closed overlays stay in the list until their 400 ms have passed.
  const openCount = () => currentOverlays().filter((overlay) => overlay.open).length;

  closeOverlaysOfScreen(screen);
  expect(await filters.result).toBeUndefined();
  expect(openCount()).toBe(2);
  closeOverlaysOfPage();
  expect(await menu.result).toBeUndefined();
  expect(openCount()).toBe(1);
  update.close('done');
  expect(await update.result).toBe('done');
});

test('an overlay asks its guard once before it closes, but closes with its page at once', async () => {
  const form = open();
  // Takes the last entry, as closed overlays of the test before can still be in the list.
  const [overlay] = currentOverlays().slice(-1);
  let answer: (mayClose: boolean) => void = () => {};
  const ask = vi.fn(() => new Promise<boolean>((resolve) => (answer = resolve)));
  const release = overlay?.setGuard(ask);

  expect(goBackInTopOverlay()).toBe(true);
  overlay?.dismiss(); // one key press can cause two calls
  answer(false);
  // Lets the refused dismissal finish. Until then the overlay counts as asking, and the next
  // "back" would be ignored.
  await vi.advanceTimersByTimeAsync(0);
  expect(ask).toHaveBeenCalledOnce();
  expect(currentOverlays().at(-1)?.open).toBe(true);

  goBackInTopOverlay();
  answer(true);
  expect(await form.result).toBeUndefined();

  release?.();
  const next = open();
  currentOverlays()
    .at(-1)
    ?.setGuard(() => false);
  closeOverlaysOfPage();
  expect(await next.result).toBeUndefined();
});
