// Renames the team in the picker. The name of a new team is saved later, with its players.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { teamPicker } from '../picker';
import { RosterNameForm, renameRoster } from '../team_hub';

export function NameSheet({ onDone }: { onDone: () => void }) {
  const picker = useScreenStore(teamPicker);
  const { type, slot, saved } = useScreen(teamPicker, ({ task }) => task);
  const currentName = useScreen(teamPicker, ({ name }) => name);
  const save = async (name: string) => {
    if (saved) await renameRoster(saved, name);
    picker.setState({ name });
  };
  return <RosterNameForm type={type} slot={slot} currentName={currentName} onSave={save} onDone={onDone} />;
}
