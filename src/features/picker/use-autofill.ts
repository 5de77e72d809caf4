// Lets the back end choose players for the empty places.

import { rememberPage } from '../../foundation/navigation/navigation';
import { useScreenStore } from '../../foundation/screen-state';
import { settledPrices } from '../../foundation/season/current-prices';
import { operate } from '../../foundation/store/use-store';
import { useKitText, useText } from '../../l10n';
import { isRefused } from '../../shared/errors';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { emptySlots } from './picks';
import { scopeOf } from './saved-team';
import { currentPicks, teamPicker } from './team-picker';
import { useAlerts } from './use-alerts';
import { logPicker } from './use-picker-log';

/**
 * Sends the empty places, the players already picked and the remaining budget to the `autopick`
 * operation, then adds the players that come back. The picker's `isSaving` flag serves as the
 * lock: it is set before the first wait and cleared in `finally`, whether the request succeeds,
 * fails or comes too late. Once the game period has begun, the answer is dropped and no dialog
 * opens. A failure is also kept quiet when the user has left the page.
 */
export function useAutofill() {
  const t = useText();
  const kit = useKitText();
  const picker = useScreenStore(teamPicker);
  const showAlert = useAlerts();
  return async () => {
    const state = picker.getState();
    const picks = currentPicks(state);
    const empty = emptySlots(picks);
    if (!empty.length || state.isSaving) return;
    logPicker(state, 'autofill');
    const { type, slot, gamePeriodId } = state.task;
    const scope = scopeOf(state.task);
    const isStillHere = rememberPage();
    const isStillPicking = () => isStillHere() && !picker.getState().hasPeriodBegun;
    const showFailure = (message: string) =>
      void showInfoDialog({ title: t('couldNotCompleteAutofill'), message, closeLabel: t('ok') });
    picker.setState({ isSaving: true });
    try {
      await settledPrices(scope, state.task); // with outdated prices, the team could exceed its budget unnoticed
      // The places and ids come from `picks`, taken before the wait, but the budget is read from
      // the state again: settled prices may have changed what remains.
      const players = await operate('autopick', {
        ...scope,
        type,
        slot,
        gamePeriodId,
        positions: empty.map(({ position }) => position.uuid),
        picked: picks.slots.flatMap(({ player }) => player?.id ?? []),
        budget: currentPicks(picker.getState()).remaining,
      });
      if (picker.getState().hasPeriodBegun) return;
      const alert = state.addPlayers(players);
      if (players.length) showAlert(alert);
      else if (isStillPicking()) showFailure(t('validTeamNotCompleted'));
    } catch (error) {
      // A refusal gets the same message as an answer without players; other errors are shown as a
      // loading failure.
      if (isStillPicking()) showFailure(isRefused(error) ? t('validTeamNotCompleted') : kit('couldNotLoad'));
    } finally {
      picker.setState({ isSaving: false });
    }
  };
}
