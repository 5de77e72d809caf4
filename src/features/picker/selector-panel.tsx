// The list of players for the team. Each row has a button that adds or removes the player.
import { memo, useDeferredValue, useEffect, useState } from 'react';
import { useScreen } from '../../foundation/screen-state';
import { useFormat, useText } from '../../l10n';
import { pricingDayOf } from '../../shared/rosters';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { VisuallyHidden } from '../../ui/kit/visually-hidden';
import { useSlotLabel } from '../pitch';
import { PlayerSelector, type ShownPlayer } from '../players';
import { isComplete } from './picks';
import { PlayerRowPickButton } from './player-row-pick-button';
import { PlayerRowPrice } from './player-row-price';
import { currentPicks, teamPicker } from './team-picker';
import { usePlayerModal } from './use-player-modal';

const pickButton = (player: ShownPlayer) => <PlayerRowPickButton player={player} />;
const price = (player: ShownPlayer) => <PlayerRowPrice player={player} />;

export const SelectorPanel = memo(function SelectorPanel() {
  const day = useScreen(teamPicker, ({ task }) => pricingDayOf(task));
  const isNarrow = useBreakpoint() < 1200;
  return (
    <>
      <ChangedPlace />
      <PlayerSelector
        action={pickButton}
        price={price}
        onPress={usePlayerModal()}
        gamePeriodId={day}
        isNarrow={isNarrow}
      />
    </>
  );
});

/** Announces a changed place to screen readers: "2, Driver: Elio Marchetta, $28.6M". Not if several change at once. */
function ChangedPlace() {
  const label = useSlotLabel();
  const slots = useScreen(teamPicker, (state) => currentPicks(state).slots);
  const [announced, setAnnounced] = useState({ slots, news: '' });
  if (slots !== announced.slots) {
    const [changed, ...others] = slots.filter(({ index, player }) => player?.id !== announced.slots[index]?.player?.id);
    setAnnounced({ slots, news: changed && !others.length ? label(changed) : '' });
  }
  return <VisuallyHidden role="status">{announced.news}</VisuallyHidden>;
}

/** In milliseconds. On a slow phone, closing the sheet at once would delay the display of the last pick. */
const CLOSE_DELAY_MS = 150;

/** The list in a sheet over the pitch, with the remaining budget. Closes once the team is complete. */
export function SelectorSheet({ onClose }: { onClose: () => void }) {
  const t = useText();
  const { formatPrice } = useFormat();
  const remaining = useScreen(teamPicker, (state) => currentPicks(state).remaining);
  const isFull = useScreen(teamPicker, (state) => isComplete(currentPicks(state)));
  const [wasFull] = useState(isFull);
  const isOpen = useDeferredValue(true, false); // the sheet opens at once, its list follows
  useEffect(() => {
    if (!isFull || wasFull) return;
    const timer = setTimeout(onClose, CLOSE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isFull, wasFull, onClose]);
  return (
    <ModalPanel title={`${t('players')} · ${formatPrice(remaining, { showSign: remaining < 0 })}`} padded={false}>
      {isOpen && <SelectorPanel />}
    </ModalPanel>
  );
}
