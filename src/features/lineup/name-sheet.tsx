// Names the team that is being picked. A new one's name is saved with its players.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { operate } from '../../foundation/use-store';
import { RosterNameForm } from '../team_hub';
import { teamPicker } from './team-picker';

/**
 * Reads the team from the picker's state and writes the new name back there, so the form itself
 * needs no access to the picker.
 */
export function NameSheet({ onDone }: { onDone: () => void }) {
  const picker = useScreenStore(teamPicker);
  const { type, slot, saved, season } = useScreen(teamPicker, ({ task }) => task);
  const current = useScreen(teamPicker, ({ name }) => name);
  const save = async (name: string) => {
    const scope = { competitionUuid: season.competitionUuid, seasonUuid: season.uuid };
    // The rename comes first: if it fails, the error leaves `save` and the picker keeps the old
    // name. Without a saved roster, only the picker's state changes.
    if (saved) await operate('renameRoster', { ...scope, roster: saved, name });
    picker.setState({ name });
  };
  return <RosterNameForm type={type} slot={slot} current={current} onSave={save} onDone={onDone} />;
}
