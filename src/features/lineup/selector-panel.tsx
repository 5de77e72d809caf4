// The players out of whom the team is filled, each with the button that takes him into it.
import { memo, useEffect, useState } from 'react';
import { useScreen } from '../../foundation/screen-state';
import { useFormat, useText } from '../../l10n';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import { type ListedPlayer, PlayerSelector } from '../players';
import { isComplete } from './picks';
import { PlayerRowPickButton } from './player-row-pick-button';
import { PlayerSheet } from './player-sheet';
import { currentPicks, teamPicker } from './team-picker';

const pickButton = (player: ListedPlayer) => <PlayerRowPickButton player={player} />;

export const SelectorPanel = memo(function SelectorPanel() {
  const screen = useThisScreen();
  const show = (player: ListedPlayer) =>
    void showAppModal((close) => <PlayerSheet player={player} onDone={close} />, { sheet: true, screen });
  return <PlayerSelector action={pickButton} onPress={show} />;
});

/** The same over the pitch, with what is left of the budget. It goes once the team is complete. */
export function SelectorSheet({ onClose }: { onClose: () => void }) {
  const t = useText();
  const { formatPrice } = useFormat();
  const remaining = useScreen(teamPicker, (state) => currentPicks(state).remaining);
  const isFull = useScreen(teamPicker, (state) => isComplete(currentPicks(state)));
  const [wasFull] = useState(isFull);
  useEffect(() => {
    if (isFull && !wasFull) onClose();
  }, [isFull, wasFull, onClose]);
  return (
    <ModalPanel title={`${t('players')} · ${formatPrice(remaining, { showSign: remaining < 0 })}`} padded={false}>
      <SelectorPanel />
    </ModalPanel>
  );
}
