// Opens the list of players, at first with those for the selected place: beside the pitch if there is room, else over it.
import { useRef } from 'react';
import { useScreenStore } from '../../foundation/screen-state';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import { playersListState } from '../players';
import { type Picks, positionFor } from './picks';
import { SelectorSheet } from './selector-panel';
import { currentPicks, teamPicker } from './team-picker';

export function usePlayerSelector() {
  const picker = useScreenStore(teamPicker);
  const list = useScreenStore(playersListState);
  const screen = useThisScreen();
  const isWide = useBreakpoint() >= 768;
  /** The team at the last call. A pick since then has selected the next place by itself: the first tap on that must not close the list. */
  const openedWith = useRef<Picks>(undefined);
  /** `index` is a place, or null for all players. If the list is open, null or the same place again closes it. */
  return async (index: number | null) => {
    const { selected, isPlayerSelectorVisible } = picker.getState();
    const picks = currentPicks(picker.getState());
    const isSamePlace = index === null || (selected === index && openedWith.current === picks);
    const isClosing = isWide && isPlayerSelectorVisible && isSamePlace;
    const position = index === null || isClosing ? undefined : picks.slots[index]?.position;
    openedWith.current = picks;
    list.getState().resetToPosition(positionFor(position));
    picker.setState({ selected: isClosing ? null : index, isPlayerSelectorVisible: isWide && !isClosing });
    if (isWide) return;
    // The name is that of this list in the analytics: nothing is shared.
    await showAppModal((close) => <SelectorSheet onClose={close} />, { name: 'share_game', screen });
    picker.setState({ selected: null });
  };
}
