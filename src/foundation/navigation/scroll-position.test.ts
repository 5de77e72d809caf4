import { beforeEach, expect, test, vi } from 'vitest';
import { followScroll, watchScroll } from './scroll-position';

/** A window of 800 pixels, as far as scrolling goes: like a browser, it stops at the end of the page. */
const page = { top: 0, height: 800 };
const listeners: Record<string, () => void> = {};
let notifyResize = () => {};

const scroll = (top: number) => {
  page.top = Math.min(top, page.height - 800);
  listeners.scroll?.();
};
const grow = (height: number) => {
  page.height = height;
  notifyResize();
  scroll(page.top);
};

vi.stubGlobal('innerHeight', 800);
vi.stubGlobal('scrollTo', (_: number, top: number) => scroll(top));
vi.stubGlobal('addEventListener', (name: string, listener: () => void) => {
  listeners[name] = listener;
});
vi.stubGlobal('document', {
  body: {},
  documentElement: {
    get scrollHeight() {
      return page.height;
    },
  },
});
vi.stubGlobal(
  'ResizeObserver',
  class {
    constructor(listener: () => void) {
      notifyResize = listener;
    }
    observe() {}
  },
);
Object.defineProperty(globalThis, 'scrollY', { get: () => page.top });
watchScroll();

/** The user has read far down a list, and comes back to it from a short page. */
beforeEach(() => {
  const list = {};
  followScroll(list);
  grow(5000);
  scroll(3000);
  followScroll({});
  grow(800);
  followScroll(list);
});

test('"back" restores the scroll position of a list as soon as it is long enough', () => {
  grow(2000);
  expect(page.top).toBe(0);
  grow(5000);
  expect(page.top).toBe(3000);
});

test('once the user has scrolled, the position is no longer restored', () => {
  listeners.wheel?.();
  grow(5000);
  expect(page.top).toBe(0);
});

test('a new page begins at its top', () => {
  followScroll({});
  grow(5000);
  expect(page.top).toBe(0);
});
