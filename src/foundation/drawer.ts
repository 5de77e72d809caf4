// Whether the navigation drawer shows its words or only its icons. It comes back as the user left it, in windows that have room for
// it beside the page as in those where it lies over the page.
import { create } from 'zustand';

type DrawerPlace = 'beside' | 'over';

interface Drawer {
  isExpanded: Readonly<Record<DrawerPlace, boolean>>;
  toggle: (place: DrawerPlace) => void;
}

const keyOf = (place: DrawerPlace) => `navigation-drawer:${place}`;

export const useDrawer = create<Drawer>()((set, get) => ({
  isExpanded: { beside: recall('beside') ?? true, over: recall('over') ?? false },
  toggle: (place) => {
    const isExpanded = { ...get().isExpanded, [place]: !get().isExpanded[place] };
    set({ isExpanded });
    keep(place, isExpanded[place]);
  },
}));

// A browser that keeps nothing only forgets it.

function recall(place: DrawerPlace): boolean | undefined {
  try {
    const kept = localStorage.getItem(keyOf(place));
    return kept === null ? undefined : kept === 'expanded';
  } catch {
    return undefined;
  }
}

function keep(place: DrawerPlace, isExpanded: boolean) {
  try {
    localStorage.setItem(keyOf(place), isExpanded ? 'expanded' : 'icons');
  } catch {}
}
