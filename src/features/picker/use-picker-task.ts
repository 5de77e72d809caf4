// What a picker needs to know before it can open.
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
  /** There as soon as all of it is known. */
  task: PickerTask | undefined;
  /** The list that failed, to be asked again. */
  failed: Pick<StoreList<unknown>, 'error' | 'refresh'> | undefined;
}

/** For the team of the current address. */
export function usePickerTask(): PickerLoading {
  const { slot, mode } = useParams();
  const { type, periods, periodId } = useRosterPeriod();
  const season = useSeason();
  const gamePeriodId = periodId && rosterPeriodId(type, periodId, season); // over the season, a team is what it is now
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
  /** Missing while it isn't known. */
  gamePeriodId: string | undefined;
  isNew: boolean;
  /** Its players have begun to score: it doesn't matter any more what they cost. */
  isView?: boolean;
}

export function useTaskOf({ type, slot, gamePeriodId, isNew, isView }: WantedRoster): PickerLoading {
  const t = useText();
  const scope = useSeasonScope();
  const season = useSeason();
  const wanted = scope && gamePeriodId ? { ...scope, type, gamePeriodId, slot } : undefined;
  const roster = useModel('roster', wanted);
  useCurrentPrices(isView ? undefined : wanted);
  // Who makes a new team needn't wait until the back end, too, says that there is none.
  const cached = useModel('roster', isNew ? wanted : undefined, 'localDataOnly');
  const positions = useStore('pitchPositions', scope && { ...scope, hasFlex: true });
  const saved = roster.model;
  // Who was picked may be known a moment before what he is called and costs.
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
  // Once it is known it stays, whatever becomes of a refresh: somebody may be picking.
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
