// Whether the navigation drawer shows its words or only its icons. It comes back as the user left it.
import { create } from 'zustand';
import { persist } from 'zustand/middleware';

interface Drawer {
  isExpanded: boolean;
  toggle: () => void;
}

export const useDrawer = create<Drawer>()(
  persist(
    (set) => ({
      isExpanded: false,
      toggle: () => set(({ isExpanded }) => ({ isExpanded: !isExpanded })),
    }),
    { name: 'navigation-drawer' },
  ),
);
