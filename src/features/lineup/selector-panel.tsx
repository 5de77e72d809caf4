// The players who fit the selected place, each with the button that takes him into the team.
import { useScreen } from '../../foundation/screen-state';
import { PlayerSelector } from '../players';
import { PlayerRowPickButton } from './player-row-pick-button';
import { currentPicks, teamPicker } from './team-picker';

interface SelectorPanelProps {
  /** For a panel that lies over the pitch. */
  onClose?: () => void;
  className?: string;
}

export function SelectorPanel({ className }: SelectorPanelProps) {
  const positionId = useScreen(teamPicker, (state) => {
    const position = state.selected === null ? undefined : currentPicks(state).slots[state.selected]?.position;
    return position?.isFlex ? undefined : position?.id;
  });
  return (
    <div className={className}>
      <PlayerSelector positionId={positionId} action={(player) => <PlayerRowPickButton player={player} />} />
    </div>
  );
}
