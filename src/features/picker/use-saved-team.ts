// Marks the team as saved, and shows that: after the answer to a save, or if the back end turns out to have the team.
import type { Roster } from '../../data/reads';
import { useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/season/sport';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { showSnackMessage } from '../../ui/kit/snacks';
import { startHistory } from './history';
import { currentPicks, hasSaveArrived, isChanged, type TeamPickerController, teamPicker } from './team-picker';
import { logPicker } from './use-picker-log';

export interface SaveResult {
  /** Undefined if the cache doesn't have it. */
  team: Roster | undefined;
}

export function useSavedTeam() {
  const t = useText();
  const { formatNoun } = useFormat();
  const sport = useSport();
  const picker = useScreenStore(teamPicker);

  const savedMessage = ({ task }: TeamPickerController, substitutionsLeft: number | undefined) => {
    const item = gameKindLabel(t, task.type);
    if (!task.saved) return t('itemCreated', { item });
    const savedText = t('itemSaved', { item });
    if (task.type !== 'team' || task.saved.gamePeriod?.order === 1 || substitutionsLeft === undefined) return savedText;
    const period = formatNoun(sport.gamePeriodWord);
    return t('substitutionsLeftInKestrum', { prefix: savedText, count: substitutionsLeft, period });
  };

  /** `before` is the picker before the save. */
  const markSaved = (before: TeamPickerController, substitutionsLeft?: number) => {
    const state = picker.getState();
    const savedPicks = currentPicks(state);
    const task = { ...state.task, defaultName: state.name }; // so that a new team's name no longer counts as unsaved
    picker.setState({ savedPicks, history: startHistory(savedPicks), task, sent: [] });
    logPicker(before, 'save');
    showSnackMessage(savedMessage(before, substitutionsLeft));
  };

  /** If the back end has the team as it is picked here, marks it as saved and returns it. */
  const confirmIfSaved = (before = picker.getState(), isRefetchedSinceSave = false): SaveResult | undefined => {
    const state = picker.getState();
    if (isChanged(state) || !(isRefetchedSinceSave || isChanged(before) || hasSaveArrived(state))) return undefined;
    markSaved(before);
    return { team: state.task.saved };
  };

  return { markSaved, confirmIfSaved };
}
