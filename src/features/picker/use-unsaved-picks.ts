// Keeps unsaved picks, and restores them after a reload or when a phone has closed the app. Discarded picks aren't kept.
import { useEffect, useState } from 'react';
import type { StoreApi } from 'zustand';
import { useScreenStore } from '../../foundation/screen-state';
import { readOnce } from '../../foundation/store/use-store';
import { findWork, keepWork } from '../../foundation/unsaved-work';
import { useText } from '../../l10n';
import { pricingDayOf } from '../../shared/rosters';
import { showSnackMessage } from '../../ui/kit/snacks';
import { idsOf } from './picks';
import { keyOf, scopeOf } from './saved-team';
import { currentPicks, isChanged, type TeamPickerController, teamPicker, type UnsavedRoster } from './team-picker';

function keep(state: TeamPickerController) {
  const { task, name, savedPicks, sent } = state;
  const unsaved = { ...idsOf(currentPicks(state)), before: idsOf(savedPicks), sent, ...(!task.saved && { name }) };
  keepWork(keyOf(task), isChanged(state) ? unsaved : undefined);
}

async function resume({ getState }: StoreApi<TeamPickerController>, unsaved: UnsavedRoster) {
  const { task } = getState();
  const playerIds = unsaved.playerIds.filter((id) => id !== null);
  const args = { ...scopeOf(task), gamePeriodId: pricingDayOf(task), playerIds };
  // If the cache was lost meanwhile, this waits until the players are fetched.
  const { rows } = await readOnce('pickablePlayers', args, playerIds.length ? 'localDataFirst' : 'localDataOnly');
  getState().resume(unsaved, rows);
}

/** False while picks are being restored: the picker can't be shown yet. */
export function useUnsavedPicks(): boolean {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  const [keptPicks, setKeptPicks] = useState(() => findWork<UnsavedRoster>(keyOf(picker.getState().task)));

  useEffect(() => {
    if (!keptPicks) return;
    let isUnmounted = false;
    picker.setState({ isUnsettled: true });
    const restore = async () => {
      const unsaved = await keptPicks;
      if (isUnmounted || !unsaved) return;
      await resume(picker, unsaved);
      if (isUnmounted) return;
      keep(picker.getState()); // deletes picks that were saved after all
      const state = picker.getState();
      if (isChanged(state) && !state.hasPeriodBegun) showSnackMessage(t('unsavedIsBack'));
    };
    const showPicker = () => {
      if (isUnmounted) return;
      picker.setState({ isUnsettled: false });
      setKeptPicks(undefined);
    };
    void restore().catch(reportError).finally(showPicker); // picks of an earlier release must not block the picker
    return () => {
      isUnmounted = true;
    };
  }, [keptPicks, picker, t]);

  useEffect(() => {
    if (keptPicks) return;
    return picker.subscribe((state, before) => {
      const isSame = (['history', 'savedPicks', 'name', 'sent'] as const).every((part) => state[part] === before[part]);
      if (!isSame) keep(state);
    });
  }, [keptPicks, picker]);

  return keptPicks === undefined;
}
