// Where the user was on each visited page. The browser goes back there by itself if the page is tall enough at once; a list that is
// still being read makes it so a moment later.
import { recallPlaces, storePlaces } from './kept-places';

const STORED_AS = 'scroll-places';
const places = recallPlaces<number>(STORED_AS);
let current = 0;
let wanted: number | undefined;

/** To be called with each step: who comes back is led to where they were, and a new page has no such place, unless it is the same one. */
export function followStep(index: number, isBack: boolean, staysOnPage = false) {
  if (!isBack) places.set(index, (staysOnPage && places.get(current)) || 0);
  current = index;
  wanted = places.get(index) || undefined;
}

/** For a reload, after which the browser itself finds a page that is still too short. */
export const keepScrollPlaces = () => storePlaces(STORED_AS, places);

/** To be called once, when the app starts. `onAct` hears whenever somebody taps, types or scrolls. */
export function watchScroll(onAct = () => {}) {
  addEventListener(
    'scroll',
    () => {
      if (wanted !== undefined && Math.abs(scrollY - wanted) > 1) return; // the page isn't tall enough yet
      // Until the page is complete, the browser itself may scroll to where the user was before a reload.
      if (wanted === undefined && scrollY > 0 && document.readyState === 'complete') onAct();
      wanted = undefined;
      places.set(current, scrollY);
    },
    { passive: true },
  );
  // Whoever moves on meanwhile isn't called back.
  for (const act of ['wheel', 'touchstart', 'pointerdown', 'keydown', 'input'])
    addEventListener(
      act,
      () => {
        wanted = undefined;
        onAct();
      },
      { capture: true, passive: true },
    );
  new ResizeObserver(() => {
    if (wanted && document.documentElement.scrollHeight - innerHeight >= wanted) scrollTo(0, wanted);
  }).observe(document.body);
}
