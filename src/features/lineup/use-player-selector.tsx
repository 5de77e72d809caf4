// Brings the list of players: beside the pitch where there is room, else over it.
import { useScreenStore } from '../../foundation/screen-state';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { showAppModal } from '../../ui/kit/overlays';
import { SelectorPanel } from './selector-panel';
import { teamPicker } from './team-picker';

export function usePlayerSelector() {
  const picker = useScreenStore(teamPicker);
  const isWide = useBreakpoint() >= 768;
  return (index: number | null) => {
    const { selected, isPlayerSelectorVisible } = picker.getState();
    // In the wide layout a second tap on the same slot closes the list. With slot 3 selected and
    // the list open, tapping 3 clears the selection and hides it, while tapping 4 moves the
    // selection and keeps it open.
    const isSame = isWide && isPlayerSelectorVisible && selected === index;
    // In a narrow layout the index is always kept and the visible flag stays false, since the list
    // comes as a modal.
    picker.setState({ selected: isSame ? null : index, isPlayerSelectorVisible: isWide && !isSame });
    if (isWide) return;
    void showAppModal(
      (close) => (
        <teamPicker.context value={picker}>
          <SelectorPanel onClose={close} />
        </teamPicker.context>
      ),
      { name: 'share_game' },
    );
  };
}
