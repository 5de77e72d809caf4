// Whether the navigation drawer shows words or only icons. The user's choice is stored: one for windows with room for it beside the
// page, and one for those where it lies over the page.
import { create } from 'zustand';
import { forAllTabs } from '../platform/storage';

type DrawerPlace = 'beside' | 'over';

interface Drawer {
  isExpanded: Readonly<Record<DrawerPlace, boolean>>;
  toggle: (place: DrawerPlace) => void;
}

const keyOf = (place: DrawerPlace) => `navigation-drawer:${place}`;

export const useDrawer = create<Drawer>()((set, get) => ({
  isExpanded: {
    beside: forAllTabs.findText(keyOf('beside')) !== 'icons',
    over: forAllTabs.findText(keyOf('over')) === 'expanded',
  },
  toggle: (place) => {
    const isExpanded = { ...get().isExpanded, [place]: !get().isExpanded[place] };
    set({ isExpanded });
    forAllTabs.keepText(keyOf(place), isExpanded[place] ? 'expanded' : 'icons');
  },
}));
