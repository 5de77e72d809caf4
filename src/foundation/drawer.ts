// Whether the navigation drawer shows its words or only its icons. It comes back as the user left it.
import { create } from 'zustand';

interface Drawer {
  isExpanded: boolean;
  toggle: () => void;
}

const STORAGE_KEY = 'navigation-drawer';

export const useDrawer = create<Drawer>()((set, get) => ({
  isExpanded: recall(),
  toggle: () => {
    const isExpanded = !get().isExpanded;
    set({ isExpanded });
    keep(isExpanded);
  },
}));

// A browser that keeps nothing only forgets it.

function recall() {
  try {
    return localStorage.getItem(STORAGE_KEY) === 'expanded';
  } catch {
    return false;
  }
}

function keep(isExpanded: boolean) {
  try {
    localStorage.setItem(STORAGE_KEY, isExpanded ? 'expanded' : 'icons');
  } catch {}
}
