// Saves the team: asks for what it still lacks, sends it, and leaves the picker once it is there. After a refusal, or without a
// connection, every pick is still there.

import { goBack, notePlace } from '../../foundation/navigation';
import { useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { operate, readAgain } from '../../foundation/use-store';
import { gameKindLabel, useFormat, useKitText, useText } from '../../l10n';
import { AdapterError, failureCodes, isSignedOut } from '../../shared/errors';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { startHistory } from './history';
import { draftOf, openingName, openingPicks, type SavedTeam } from './saved-team';
import { substitutionsOf } from './substitutions';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';
import { logPicker } from './use-picker-log';
import { usePrepareTeam } from './use-prepare-team';

/**
 * Works on the state it is handed and doesn't read the store, so the picks, rules and name belong
 * to one moment. The saved draft is rebuilt from the opening picks and the opening name; a new
 * team has none. Lineups send no substitutions.
 */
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

/**
 * A missing failure is what marks success; the callers test that and not the team.
 */
interface Outcome {
  team?: SavedTeam;
  failure?: unknown;
}

const leavePage = ({ task }: TeamPickerController) => goBack(task.type === 'lineup' ? 'lineups' : 'teams');

/** What follows a save is the picker's matter where it isn't a page. */
export function useSaveTeam(onSaved?: (team: SavedTeam | undefined) => void) {
  const t = useText();
  const kit = useKitText();
  const { formatNoun } = useFormat();
  const sport = useSport();
  const picker = useScreenStore(teamPicker);
  const prepare = usePrepareTeam();

  // Expects the state from before the save, where a missing saved team means that it was just
  // created. The number of substitutions is left out for lineups, in the first period and when
  // none was reported. A count of 0 is still told, as the check is for undefined.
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
    // A message carried by the error takes precedence over the general texts. Without one, a lack
    // of an answer is worded differently from a refusal.
    const said = error instanceof AdapterError ? error.firstErrorMessage : undefined;
    const item = gameKindLabel(t, picker.getState().task.type);
    return showConfirmDialog({
      title: said ? t('internalError') : t('itemNotSaved', { item }),
      message: said ?? t(isUnanswered ? 'nothingIsLost' : 'refusedForNow'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
  };

  const attempt = async (): Promise<Outcome> => {
    // One snapshot serves the sending, the new opening picks, the log and the message, so what
    // counts as saved is exactly what was sent, even if the store changes meanwhile.
    const state = picker.getState();
    try {
      const { roster, substitutionsLeft } = await send(state);
      const saved = currentPicks(state);
      const task = { ...state.task, firstName: state.name }; // nothing is left to be saved, a new team's name included
      // The sent picks become the new starting point, and the history begins again from them.
      picker.setState({ opening: saved, history: startHistory(saved), task });
      logPicker(state, 'save');
      showSnackMessage(praise(state, substitutionsLeft));
      return { team: roster };
    } catch (failure) {
      // Not awaited, so the user is told of the failure without waiting for this second read.
      void lookAgain(state);
      return { failure };
    }
  };

  return async (): Promise<void> => {
    // The flag is read from the store and set before the first await, so a second press during a
    // save returns here without sending again.
    if (picker.getState().isSaving) return;
    // Noted before the waiting starts, so that at the end a user who has gone elsewhere isn't
    // pulled off that page.
    const isStillHere = notePlace();
    picker.setState({ isSaving: true });
    let saved: Outcome | undefined;
    try {
      if (!(await prepare())) return;
      let outcome = await attempt();
      // Goes on until a save succeeds, the user declines another try or the session turns out to
      // be signed out; in that last case tellOf isn't asked. Each try takes a fresh snapshot.
      while (outcome.failure && !isSignedOut(outcome.failure) && (await tellOf(outcome.failure)))
        outcome = await attempt();
      if (!outcome.failure) saved = outcome;
    } finally {
      // Covers a declined preparation, a final failure and a thrown error alike. After a success
      // the flag stays set, so the picker remains locked while the page is being left.
      if (!saved) picker.setState({ isSaving: false });
    }
    if (!saved || !isStillHere()) return;
    if (onSaved) onSaved(saved.team);
    else leavePage(picker.getState());
  };
}
