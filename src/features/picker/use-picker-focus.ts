// Leads the keyboard between the team and the list beside it: from a place to those who fit there, and back by Escape.
import { type KeyboardEvent, useRef } from 'react';
import { focusFirstRow } from '../players';

export function usePickerFocus() {
  const track = useRef<HTMLDivElement>(null);
  const players = useRef<HTMLElement>(null);
  const goToPlace = (which: string) => {
    const place = track.current?.querySelector<HTMLElement>(which);
    place?.focus();
    return place;
  };
  return {
    track,
    players,
    /** A finger or a mouse finds its way by itself. */
    goToList: () => {
      const { current: list } = players;
      if (!document.activeElement?.matches(':focus-visible')) return;
      focusFirstRow(list);
      if (!list?.contains(document.activeElement)) list?.querySelector('input')?.focus(); // its rows are still to come
    },
    goToFirstPlace: () => void goToPlace('button'),
    leaveList: (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || !(goToPlace('[aria-pressed="true"]') ?? goToPlace('button'))) return;
      event.preventDefault(); // it would also close what the picker may stand in
      event.stopPropagation();
    },
  };
}
