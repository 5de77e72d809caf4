// What the picker of the current address needs to know before it can open.
import { useMemo } from 'react';
import { useParams, useQuery } from '../../foundation/navigation';
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/scope';
import { type StoreList, useModel, useStore } from '../../foundation/use-store';
import { gameKindLabel, useText } from '../../l10n';
import type { PickerTask } from './saved-team';

export interface PickerLoading {
  /** There as soon as all of it is known. */
  task: PickerTask | undefined;
  /** The list that failed, to be asked again. */
  failed: Pick<StoreList<unknown>, 'error' | 'refresh'> | undefined;
}

export function usePickerTask(): PickerLoading {
  const t = useText();
  const params = useParams();
  const query = useQuery();
  const scope = useSeasonScope();
  const season = useSeason();
  const type = params.rosterType === 'lineup' ? ('lineup' as const) : ('team' as const);
  const slot = Number(params.slot);
  const gamePeriodId = query.slate ?? query.period ?? (season && openPeriodId(season));
  const roster = useModel('roster', scope && gamePeriodId ? { ...scope, type, gamePeriodId, slot } : undefined);
  const positions = useStore('pitchPositions', scope);
  const failed = [roster, positions].find(({ status }) => status === 'error');
  const saved = roster.model;
  // Who was picked may be known a moment before what he is called and costs.
  const isNamed = !roster.isFetching || saved?.pickedPlayers.every(({ player }) => player);
  const isKnown = positions.status === 'ready' && ['ready', 'empty'].includes(roster.status) && isNamed;
  const firstName = `${gameKindLabel(t, type)} ${slot}`;
  const task = useMemo(
    () =>
      season && gamePeriodId && isKnown
        ? { type, slot, gamePeriodId, season, positions: positions.rows, saved, firstName }
        : undefined,
    [season, gamePeriodId, isKnown, type, slot, positions.rows, saved, firstName],
  );
  return { task, failed };
}
