import { afterEach, expect, test, vi } from 'vitest';
import { watchKeyboard } from './watch-keyboard';

afterEach(() => vi.unstubAllGlobals());

test.each([
  { browser: 'makes the page lower', typing: { page: 440, seen: 440 }, isOpen: true },
  { browser: 'shows less of the page', typing: { page: 740, seen: 440 }, isOpen: true },
  { browser: 'shows its own bar', typing: { page: 684, seen: 684 }, isOpen: false },
])('a browser that $browser while the user types: open $isOpen', ({ typing, isOpen }) => {
  const seen = Object.assign(new EventTarget(), { height: 740, scale: 1 });
  const page = new EventTarget();
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page));
  vi.stubGlobal('visualViewport', seen);
  vi.stubGlobal('document', { activeElement: { matches: () => true } });
  vi.stubGlobal('innerWidth', 360);
  const resize = (height: number, visible: number) => {
    vi.stubGlobal('innerHeight', height);
    seen.height = visible;
    seen.dispatchEvent(new Event('resize'));
  };
  const reported: boolean[] = [];
  resize(740, 740);
  const stop = watchKeyboard((now) => reported.push(now));
  resize(typing.page, typing.seen);
  vi.stubGlobal('innerWidth', 740); // the phone is turned
  resize(typing.page - 300, typing.seen - 300);
  resize(740, 740);
  stop();
  resize(typing.page, typing.seen);
  expect(reported).toEqual([false, isOpen, isOpen, false]);
});
