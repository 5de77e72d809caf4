// Counts what users do in the picker.
import { useScreenStore } from '../../foundation/screen-state';
import { logEvent } from '../../platform/analytics';
import { type TeamPickerController, teamPicker } from './team-picker';

/**
 * Logs an event with the team's slot, and its id once saved. The hook reads the state at each
 * call, so the task is current.
 */
export function logPicker({ task }: TeamPickerController, name: string) {
  logEvent(name, { ...(task.saved && { id: task.saved.id }), slot: task.slot });
}

export function usePickerLog() {
  const picker = useScreenStore(teamPicker);
  return (name: string) => logPicker(picker.getState(), name);
}
