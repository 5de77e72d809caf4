// Opens a tour for users who make their first team, unless they have already begun.
import { useCallback } from 'react';
import { useScreenStore } from '../../foundation/screen-state';
import { useTeamsTour } from '../tours';
import { isChanged, type TeamPickerController, teamPicker } from './team-picker';

const hasBegun = (state: TeamPickerController) =>
  isChanged(state) || state.selected !== null || state.isPlayerSelectorVisible || state.isSaving;

export function useFirstTeamTour({ isNew }: { isNew: boolean }) {
  const picker = useScreenStore(teamPicker);
  const canOpen = useCallback(() => {
    const state = picker.getState();
    const { type, slot, saved } = state.task;
    return isNew && type === 'team' && slot === 1 && !saved && !hasBegun(state);
  }, [isNew, picker]);
  useTeamsTour(canOpen);
}
