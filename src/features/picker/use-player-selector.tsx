// Brings the list of players: beside the pitch where there is room, else over it. It begins with those who fit the place.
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
  /** The team for which the list came. Once that has changed, a place is chosen that nobody has tapped. */
  const openedWith = useRef<Picks>(undefined);
  /** Of a place, or of all with `null`. A second time, it takes the list away again. */
  return async (index: number | null) => {
    const { selected, isPlayerSelectorVisible } = picker.getState();
    const picks = currentPicks(picker.getState());
    const isAgain = index === null || (selected === index && openedWith.current === picks);
    const isSame = isWide && isPlayerSelectorVisible && isAgain;
    const position = index === null || isSame ? undefined : picks.slots[index]?.position;
    openedWith.current = picks;
    list.getState().resetToPosition(positionFor(position));
    picker.setState({ selected: isSame ? null : index, isPlayerSelectorVisible: isWide && !isSame });
    if (isWide) return;
    await showAppModal((close) => <SelectorSheet onClose={close} />, { name: 'share_game', screen });
    picker.setState({ selected: null });
  };
}
