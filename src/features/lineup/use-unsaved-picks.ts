// Keeps what isn't saved with its place in the app: it is there again after a reload, or when a phone has closed the app meanwhile.
// Who has said that it may go finds the saved team.
import { useEffect, useState } from 'react';
import { currentExtra, pageExtra, setExtra } from '../../foundation/navigation';
import { useScreenStore } from '../../foundation/screen-state';
import { readOnce } from '../../foundation/use-store';
import { idsOf } from './picks';
import { keyOf } from './saved-team';
import { currentPicks, isChanged, type TeamPickerController, teamPicker, type UnsavedTeam } from './team-picker';

interface UnsavedPicks extends UnsavedTeam {
  /** The key of the team that they are for. */
  team: string;
  /** Of a new team. */
  name?: string;
}

const unsavedPicks = pageExtra<UnsavedPicks | undefined>('unsaved-picks', undefined);

function keep(state: TeamPickerController) {
  const { task, name, opening } = state;
  const picks = { ...idsOf(currentPicks(state)), before: idsOf(opening) };
  const unsaved = { ...picks, team: keyOf(task), ...(!task.saved && { name }) };
  if (isChanged(state)) setExtra(unsavedPicks, unsaved);
  else if (currentExtra(unsavedPicks)) setExtra(unsavedPicks, undefined);
}

/** Gives whether the picker can be shown: what was kept is there. */
export function useUnsavedPicks(): boolean {
  const picker = useScreenStore(teamPicker);
  const [kept, setKept] = useState(() => {
    const found = currentExtra(unsavedPicks);
    return found?.team === keyOf(picker.getState().task) ? found : undefined;
  });

  useEffect(() => {
    if (!kept) return;
    let isGone = false;
    const { competitionUuid, uuid } = picker.getState().task.season;
    const playerIds = kept.playerIds.filter((id) => id !== null);
    const args = { competitionUuid, seasonUuid: uuid, playerIds };
    // A cache that was lost meanwhile knows none of them, until the back end has named them.
    const strategy = playerIds.length ? 'localDataFirst' : 'localDataOnly';
    void readOnce('pickablePlayers', args, strategy).then(({ rows }) => {
      if (isGone) return;
      picker.getState().resume(kept, rows);
      if (kept.name !== undefined) picker.setState({ name: kept.name });
      setKept(undefined);
    });
    return () => {
      isGone = true;
    };
  }, [kept, picker]);

  useEffect(() => {
    if (kept) return;
    return picker.subscribe((state, before) => {
      const isSame = (['history', 'opening', 'name'] as const).every((part) => state[part] === before[part]);
      if (!isSame) keep(state);
    });
  }, [kept, picker]);

  return kept === undefined;
}
