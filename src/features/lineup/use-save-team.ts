// Saves the team: asks for what it still lacks, sends it, and leaves the page once it is there. After a refusal, or without a
// connection, every pick is still there.

import { goBack } from '../../foundation/navigation';
import { useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { operate } from '../../foundation/use-store';
import { gameKindLabel, useFormat, useKitText, useText } from '../../l10n';
import { AdapterError, failureCodes } from '../../shared/errors';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { startHistory } from './history';
import { draftOf, openingName, openingPicks } from './saved-team';
import { substitutionsOf } from './substitutions';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';
import { logPicker } from './use-picker-log';
import { usePrepareTeam } from './use-prepare-team';

function send({ task, rules, name, ...state }: TeamPickerController) {
  const picks = currentPicks({ task, rules, name, ...state });
  return operate('saveRoster', {
    competitionUuid: task.season.competitionUuid,
    seasonUuid: task.season.uuid,
    draft: draftOf(task, picks, name),
    saved: task.saved && draftOf(task, openingPicks(task), openingName(task)),
    substitutions: substitutionsOf(picks, rules),
  });
}

export function useSaveTeam() {
  const t = useText();
  const kit = useKitText();
  const { formatNoun } = useFormat();
  const sport = useSport();
  const picker = useScreenStore(teamPicker);
  const prepare = usePrepareTeam();

  const praise = ({ task }: TeamPickerController, left: number | undefined) => {
    const item = gameKindLabel(t, task.type);
    if (!task.saved) return t('itemCreated', { item });
    const saved = t('itemSaved', { item });
    if (task.type !== 'team' || task.saved.gamePeriod?.order === 1 || left === undefined) return saved;
    const period = formatNoun(sport.gamePeriodWord);
    return t('substitutionsLeftInKestrum', { prefix: saved, count: left, period });
  };

  /** Resolves to whether the user wants to try again. */
  const tellOf = (error: unknown): Promise<boolean> => {
    const isUnanswered = !(error instanceof AdapterError) || error.code === failureCodes.noAnswer;
    const said = error instanceof AdapterError ? error.firstErrorMessage : undefined;
    const item = gameKindLabel(t, picker.getState().task.type);
    return showConfirmDialog({
      title: said ? t('internalError') : t('itemNotSaved', { item }),
      message: said ?? t(isUnanswered ? 'nothingIsLost' : 'refusedForNow'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
  };

  return async function saveTeam(): Promise<void> {
    if (picker.getState().isSaving || !(await prepare())) return;
    const state = picker.getState();
    picker.setState({ isSaving: true });
    try {
      const left = await send(state);
      const saved = currentPicks(state);
      picker.setState({ opening: saved, history: startHistory(saved) });
      logPicker(state, 'save');
      showSnackMessage(praise(state, left));
      goBack(state.task.type === 'lineup' ? 'lineups' : 'teams');
    } catch (error) {
      picker.setState({ isSaving: false });
      const isSignedOut = error instanceof AdapterError && error.code === 401; // which is told elsewhere
      if (!isSignedOut && (await tellOf(error))) await saveTeam();
    }
  };
}
