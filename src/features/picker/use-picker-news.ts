// Messages during an edit: picking is disabled, the team was changed elsewhere or has a new turbo player, an unanswered save has arrived.
import { useEffect } from 'react';
import type { Roster } from '../../data/reads';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/season/sport';
import { dialogMemory } from '../../foundation/settings';
import { gameKindLabel, useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { showConfirmDialog, showInfoDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { showTeamPickingDisabled } from '../team_hub';
import { hasSaveArrived, isChangedElsewhere, teamPicker } from './team-picker';

/**
 * Three independent effects read the picker state, and each shows its own kind of message. The
 * first follows the season's flags, the second subscribes to the store and compares each state
 * with the one before it, and the third waits until the names of both turbo players are known.
 */
const nameOf = (player: Roster['turboPlayer'] | undefined) => player && playerName(player);

export function usePickerNews() {
  const t = useText();
  const sport = useSport();
  const isDisabled = useScreen(teamPicker, ({ task }) => task.season.isRosterPickingDisabled);
  const isLocked = useScreen(teamPicker, ({ task }) => task.season.isLocked);
  useEffect(() => {
    if (isDisabled) void showTeamPickingDisabled(t, { isLocked });
  }, [isDisabled, isLocked, t]);

  const picker = useScreenStore(teamPicker);
  const item = gameKindLabel(
    t,
    useScreen(teamPicker, ({ task }) => task.type),
  );
  useEffect(
    () =>
      picker.subscribe((state, before) => {
        // Compared by identity: a change that keeps the same `savedPicks` object stops here.
        if (state.savedPicks === before.savedPicks) return;
        // Only the step from not arrived to arrived shows the message, so later updates don't
        // repeat it. During a save, `useSaveTeam` checks for the arrival itself.
        if (!state.isSaving && hasSaveArrived(state) && !hasSaveArrived(before))
          showSnackMessage(t('itemSaved', { item }));
        // The comparison needs the earlier `savedPicks`, since the state already holds the new
        // ones.
        if (state.hasPeriodBegun || !isChangedElsewhere(state, before.savedPicks)) return;
        void showInfoDialog({ title: t('changedElsewhere', { item }), message: t('changedElsewhereMessage') });
      }),
    [picker, item, t],
  );

  // Part of the key under which the dialog is remembered: a different demoted player gives a
  // different key, so an earlier answer doesn't hide the new message.
  const id = useScreen(teamPicker, ({ task }) => `${task.saved?.id}-${task.saved?.demotedTurboPlayerId}`);
  const demotedPlayer = useScreen(teamPicker, ({ task }) => nameOf(task.saved?.demotedTurboPlayer));
  const turboPlayer = useScreen(teamPicker, ({ task }) => nameOf(task.saved?.turboPlayer));
  const booster = sport.boosterName('turbo');
  useEffect(() => {
    if (!demotedPlayer || !turboPlayer) return;
    void showConfirmDialog({
      title: t('turboChanged', { booster }),
      message: t('turboChangedMessage', { before: demotedPlayer, after: turboPlayer, booster }),
      confirmLabel: t('ok'),
      memory: dialogMemory(`turbo-changed-${id}`),
    });
  }, [demotedPlayer, turboPlayer, booster, id, t]);
}
