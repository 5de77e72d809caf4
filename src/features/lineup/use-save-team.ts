// Saves the team: asks for what it still lacks, sends it, and leaves the page once it is there. After a refusal, or without a
// connection, every pick is still there.

import { goBack, notePlace } from '../../foundation/navigation';
import { useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { operate, readAgain } from '../../foundation/use-store';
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

function send(state: TeamPickerController) {
  const { task, rules, name } = state;
  const picks = currentPicks(state);
  return operate('saveRoster', {
    competitionUuid: task.season.competitionUuid,
    seasonUuid: task.season.uuid,
    draft: draftOf(task, picks, name),
    saved: task.saved && draftOf(task, openingPicks(task), openingName(task)),
    substitutions: task.type === 'team' ? substitutionsOf(picks, rules) : undefined,
  });
}

/** What nobody has answered may have arrived all the same. */
const lookAgain = ({ task: { season, type, gamePeriodId, slot } }: TeamPickerController) => {
  const scope = { competitionUuid: season.competitionUuid, seasonUuid: season.uuid };
  return readAgain('roster', { ...scope, type, gamePeriodId, slot });
};

/** Such a refusal is told where the session ends. */
const isSignedOut = (error: unknown) => error instanceof AdapterError && error.code === 401;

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
    const isUnanswered = error instanceof AdapterError && error.code === failureCodes.noAnswer;
    const said = error instanceof AdapterError ? error.firstErrorMessage : undefined;
    const item = gameKindLabel(t, picker.getState().task.type);
    return showConfirmDialog({
      title: said ? t('internalError') : t('itemNotSaved', { item }),
      message: said ?? t(isUnanswered ? 'nothingIsLost' : 'refusedForNow'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
  };

  /** Resolves to what went wrong, if anything did. */
  const attempt = async (): Promise<unknown> => {
    const state = picker.getState();
    try {
      const left = await send(state);
      const saved = currentPicks(state);
      const task = { ...state.task, firstName: state.name }; // nothing is left to be saved, a new team's name included
      picker.setState({ opening: saved, history: startHistory(saved), task });
      logPicker(state, 'save');
      showSnackMessage(praise(state, left));
      return undefined;
    } catch (error) {
      void lookAgain(state);
      return error;
    }
  };

  return async (): Promise<void> => {
    const { isSaving, task } = picker.getState();
    if (isSaving) return;
    const isStillHere = notePlace();
    picker.setState({ isSaving: true });
    let isSaved = false;
    try {
      if (!(await prepare())) return;
      let failure = await attempt();
      while (failure && !isSignedOut(failure) && (await tellOf(failure))) failure = await attempt();
      isSaved = !failure;
    } finally {
      if (!isSaved) picker.setState({ isSaving: false });
    }
    if (isSaved && isStillHere()) goBack(task.type === 'lineup' ? 'lineups' : 'teams');
  };
}
