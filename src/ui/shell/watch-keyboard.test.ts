/*
 * Plays a phone's keyboard to `watchKeyboard` without a browser. Plain event targets and stubbed
 * globals stand in for the window, and `resize` sets both heights before it sends the event, since
 * the check reads them at once. Each case types, turns the phone, closes the keyboard and stops
 * watching.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { watchKeyboard } from './watch-keyboard';

afterEach(() => vi.unstubAllGlobals());

test.each([
  { browser: 'shrinks the page', typing: { page: 440, visible: 440 }, isOpen: true },
  { browser: 'shrinks the visible part of the page', typing: { page: 740, visible: 440 }, isOpen: true },
  { browser: 'only shows a bar of its own', typing: { page: 684, visible: 684 }, isOpen: false },
])('if the browser $browser while the user types, the keyboard counts as open: $isOpen', ({ typing, isOpen }) => {
  const viewport = Object.assign(new EventTarget(), { height: 740, scale: 1 });
  const page = new EventTarget();
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page));
  vi.stubGlobal('visualViewport', viewport);
  // A text field has the focus throughout, so the heights alone decide the result.
  vi.stubGlobal('document', { activeElement: { matches: () => true } });
  vi.stubGlobal('innerWidth', 360);
  const resize = (height: number, visible: number) => {
    vi.stubGlobal('innerHeight', height);
    viewport.height = visible;
    viewport.dispatchEvent(new Event('resize'));
  };
  const reported: boolean[] = [];
  resize(740, 740);
  const stop = watchKeyboard((isKeyboardOpen) => reported.push(isKeyboardOpen));
  resize(typing.page, typing.visible);
  // The new width makes the remembered full height useless. In the first case 140 pixels stay
  // visible, so the full height is guessed as 140 + 240 = 380, and the difference of 240 still
  // counts as a keyboard.
  vi.stubGlobal('innerWidth', 740); // the phone is turned
  resize(typing.page - 300, typing.visible - 300);
  resize(740, 740);
  stop();
  resize(typing.page, typing.visible);
  // The first report comes from the call itself, the others from three resizes. The resize after
  // `stop` must add none. In the last case only 740 - 684 = 56 pixels are missing, fewer than the
  // 120 of a keyboard.
  expect(reported).toEqual([false, isOpen, isOpen, false]);
});
