// Updates the prices of players who were added in this edit. The others get theirs from the saved team.
import { useEffect } from 'react';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useStore } from '../../foundation/store/use-store';
import { pricingDayOf } from '../../shared/rosters';
import { scopeOf } from './saved-team';
import { boughtIn, teamPicker } from './team-picker';

/**
 * Looks up the players bought in this edit and passes the rows to `refresh` as soon as one price
 * differs from what was charged.
 */
export function useBoughtPlayers() {
  const picker = useScreenStore(teamPicker);
  const task = useScreen(teamPicker, (state) => state.task);
  // Sorting and removing duplicates gives the same string for the same set: ids b, a, b become
  // "a,b", so reordered picks don't change the query. Without bought players, nothing is
  // requested.
  const ids = useScreen(teamPicker, ({ history }) => [...new Set(boughtIn(history).map(({ id }) => id))].sort().join());
  const { rows } = useStore(
    'pickablePlayers',
    ids ? { ...scopeOf(task), gamePeriodId: pricingDayOf(task), playerIds: ids.split(',') } : undefined,
  );
  useEffect(() => {
    const { history, task, refresh } = picker.getState();
    const hasOldPrice = boughtIn(history).some(({ id, charged }) =>
      rows.some((now) => now.id === id && now.price !== charged),
    );
    if (hasOldPrice) refresh(task, rows);
  }, [picker, rows]);
}
