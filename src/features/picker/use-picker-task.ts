// Loads what a picker needs before it can open.
import { useMemo, useState } from 'react';
import { useCurrentPrices } from '../../foundation/current-prices';
import { useParams } from '../../foundation/navigation';
import { useRosterPeriod } from '../../foundation/roster-period';
import { useSeason, useSeasonScope } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { type StoreList, useModel, useStore } from '../../foundation/use-store';
import { gameKindLabel, useText } from '../../l10n';
import { rosterPeriodId } from '../../shared/rosters';
import { keyOf, newestOf, type PickerTask } from './saved-team';

interface PickerLoading {
  /** Undefined until everything is loaded. */
  task: PickerTask | undefined;
  /** The list that couldn't be loaded, for a retry. */
  failed: Pick<StoreList<unknown>, 'error' | 'refresh'> | undefined;
}

/** For the team of the current address. */
export function usePickerTask(): PickerLoading {
  const { slot, mode } = useParams();
  const { type, periods, periodId } = useRosterPeriod();
  const season = useSeason();
  const gamePeriodId = periodId && rosterPeriodId(type, periodId, season); // for the whole season, the team of the open game period
  const { task, failed } = useTaskOf({
    type,
    slot: Number(slot),
    gamePeriodId,
    isNew: mode === 'create',
    isView: mode === 'view',
  });
  return { task, failed: periods.status === 'error' ? periods : failed };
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
  const wanted = scope && gamePeriodId ? { ...scope, type, gamePeriodId, slot } : undefined;
  const roster = useModel('roster', wanted);
  useCurrentPrices(isView ? undefined : wanted);
  // A new team can open once the cache has none in its slot, without waiting for the back end.
  const cached = useModel('roster', isNew ? wanted : undefined, 'localDataOnly');
  const positions = useStore('pitchPositions', scope && { ...scope, hasFlex: true });
  const saved = roster.model;
  // The picks may be loaded a moment before the names and prices of their players.
  const isNamed =
    !roster.isFetching ||
    !saved ||
    saved.pickedPlayers.every(({ player, playerOfDay }) => player && (playerOfDay || type === 'team'));
  const isRead = ['ready', 'empty'].includes(roster.status) || cached.status === 'empty';
  const hasPlaces = positions.rows.some(({ quantity }) => quantity > 0) || saved !== undefined;
  const isKnown = positions.status === 'ready' && isRead && isNamed && hasPlaces;
  const defaultName = `${gameKindLabel(t, type)} ${slot}`;
  const task = useMemo(
    () =>
      season && gamePeriodId && isKnown
        ? { type, slot, gamePeriodId, season, positions: positions.rows, saved, defaultName }
        : undefined,
    [season, gamePeriodId, isKnown, type, slot, positions.rows, saved, defaultName],
  );
  // Once known, the task is kept, even if a refresh fails: the user may be picking.
  const [last, setLast] = useState<PickerTask | undefined>(task);
  const isOfLast = last && season && gamePeriodId && keyOf(last) === keyOf({ season, type, slot, gamePeriodId });
  const userId = useSession()?.userId;
  const isOthers = userId && last?.saved && last.saved.userId !== userId;
  const newest = newestOf(isOfLast && !isOthers ? last : undefined, task);
  if (newest && newest !== last) setLast(newest);
  return {
    task: newest,
    failed:
      [roster, positions].find(({ status }) => status === 'error') ??
      (positions.status === 'ready' && !hasPlaces && isRead ? positions : undefined),
  };
}
