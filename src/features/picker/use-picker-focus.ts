// Moves the focus between the team and the list beside it: from a place to the players for it, and back with Escape.
import { type KeyboardEvent, useRef } from 'react';
import { focusFirstRow } from '../players';

export function usePickerFocus() {
  const pitch = useRef<HTMLDivElement>(null);
  const players = useRef<HTMLElement>(null);
  const goToPlace = (selector: string) => {
    const place = pitch.current?.querySelector<HTMLElement>(selector);
    place?.focus();
    return place;
  };
  return {
    pitch,
    players,
    /** Only for the keyboard: a tap or click doesn't move the focus. */
    goToList: () => {
      const { current: list } = players;
      if (!document.activeElement?.matches(':focus-visible')) return;
      focusFirstRow(list);
      if (!list?.contains(document.activeElement)) list?.querySelector('input')?.focus(); // for example while the rows are loading
    },
    goToFirstPlace: () => void goToPlace('button'),
    leaveList: (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || !(goToPlace('[aria-pressed="true"]') ?? goToPlace('button'))) return;
      event.preventDefault(); // Escape would also close a sheet around the picker
      event.stopPropagation();
    },
  };
}
