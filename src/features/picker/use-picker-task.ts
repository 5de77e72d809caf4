// Loads what a picker needs before it can open.
import { useMemo, useState } from 'react';
import { useParams } from '../../foundation/navigation/navigation';
import { useRosterPeriod } from '../../foundation/navigation/roster-period';
import { useCurrentPrices } from '../../foundation/season/current-prices';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSession } from '../../foundation/store/session';
import { type StoreList, useModel, useStore } from '../../foundation/store/use-store';
import { gameKindLabel, useText } from '../../l10n';
import { rosterPeriodId } from '../../shared/rosters';
import { keyOf, newestOf, type PickerTask } from './saved-team';

interface PickerLoading {
  /** Undefined until everything is loaded. */
  task: PickerTask | undefined;
  /** The list that couldn't be loaded, for a retry. */
  failedList: Pick<StoreList<unknown>, 'error' | 'refresh'> | undefined;
}

/** Loads the task for the team in the address. */
export function usePickerTask(): PickerLoading {
  const { slot, mode } = useParams();
  const { type, periods, periodId } = useRosterPeriod();
  const season = useSeason();
  const gamePeriodId = periodId && rosterPeriodId(type, periodId, season); // for the whole season, the team of the open game period
  const { task, failedList } = useTaskOf({
    type,
    slot: Number(slot),
    gamePeriodId,
    isNew: mode === 'create',
    isView: mode === 'view',
  });
  return { task, failedList: periods.status === 'error' ? periods : failedList };
}

interface WantedRoster extends Pick<PickerTask, 'type' | 'slot'> {
  /** Undefined while it is loading. */
  gamePeriodId: string | undefined;
  isNew: boolean;
  /** The team is only shown, so current prices aren't needed. */
  isView?: boolean;
}

export function useTaskOf({ type, slot, gamePeriodId, isNew, isView }: WantedRoster): PickerLoading {
  const t = useText();
  const scope = useSeasonScope();
  const season = useSeason();
  const rosterArgs = scope && gamePeriodId ? { ...scope, type, gamePeriodId, slot } : undefined;
  const roster = useModel('roster', rosterArgs);
  useCurrentPrices(isView ? undefined : rosterArgs);
  // A new team can open once the cache has none in its slot, without waiting for the back end.
  const cached = useModel('roster', isNew ? rosterArgs : undefined, 'localDataOnly');
  const positions = useStore('pitchPositions', scope && { ...scope, hasFlex: true });
  const saved = roster.model;
  // The picks may be loaded a moment before the names and prices of their players.
  const arePlayersLoaded =
    !roster.isFetching ||
    !saved ||
    saved.pickedPlayers.every(({ player, playerOfDay }) => player && (playerOfDay || type === 'team'));
  const isRosterRead = ['ready', 'empty'].includes(roster.status) || cached.status === 'empty';
  const hasPlaces = positions.rows.some(({ quantity }) => quantity > 0) || saved !== undefined;
  const isLoaded = positions.status === 'ready' && isRosterRead && arePlayersLoaded && hasPlaces;
  const defaultName = `${gameKindLabel(t, type)} ${slot}`;
  const task = useMemo(
    () =>
      season && gamePeriodId && isLoaded
        ? { type, slot, gamePeriodId, season, positions: positions.rows, saved, defaultName }
        : undefined,
    [season, gamePeriodId, isLoaded, type, slot, positions.rows, saved, defaultName],
  );
  // Once loaded, the task is kept, even if a refresh fails: the user may be picking.
  const [last, setLast] = useState<PickerTask | undefined>(task);
  const isSameTeam = last && season && gamePeriodId && keyOf(last) === keyOf({ season, type, slot, gamePeriodId });
  const userId = useSession()?.userId;
  const isOfAnotherUser = userId && last?.saved && last.saved.userId !== userId;
  const newest = newestOf(isSameTeam && !isOfAnotherUser ? last : undefined, task);
  if (newest && newest !== last) setLast(newest);
  return {
    task: newest,
    failedList:
      [roster, positions].find(({ status }) => status === 'error') ??
      (positions.status === 'ready' && !hasPlaces && isRosterRead ? positions : undefined),
  };
}
