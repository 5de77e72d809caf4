// Whether this is the user's first team, and no favourite team is saved: then a save asks for one, too.

import { useScreen } from '../../foundation/screen-state';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { teamPicker } from './team-picker';

export function useIsFirstTeam(): boolean {
  const { status } = useStore('favouriteTeam', useSeasonScope());
  return useScreen(teamPicker, ({ task }) => !task.saved && task.slot === 1) && status === 'empty';
}
