// What each player of a team has scored for it, and why, for all screens that explain points.
import { useEffect } from 'react';
import type { ShownPick, ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useSession } from '../../foundation/store/session';
import { useModel, useStore } from '../../foundation/store/use-store';
import { useFormat } from '../../l10n';
import type { Event } from '../../models/event';
import { boostersOn } from '../../shared/boosters';
import { type EventLine, eventLinesOf, type Points, pointsOf, sumOf } from '../../shared/scoring';
import { useStableCallback } from '../../ui/kit/use-stable-callback';
import type { PointsBonus } from './events-table';
import { loadingUntilComplete } from './loading-until-complete';

export interface PickScore {
  score: Points;
  /** Left out while they are loading. */
  lines?: readonly EventLine[];
  bonus?: PointsBonus;
}

/** Events of the user's own teams come with live points. Those of another user's team are refetched if its points no longer match them. */
export function useRosterEvents(roster: ShownRoster | undefined) {
  const isOwn = roster?.userId === useSession()?.userId;
  const { competitionUuid = '', seasonUuid = '', id = '', externalId = '', gamePeriodId = '' } = roster ?? {};
  const events = useStore(
    'rosterEvents',
    roster && { competitionUuid, seasonUuid, rosterId: id, externalId, gamePeriodId },
  );
  const isComplete = (rows: readonly Event[]) =>
    !roster || roster.pickedPlayers.every((pick) => hasAllEvents(pick, roster, eventsOf(pick, rows)));
  const refetchIfOutdated = useStableCallback(() => {
    if (!isOwn && events.isFetched && !isComplete(events.rows)) events.refresh();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: events may be outdated once the score has changed
  useEffect(refetchIfOutdated, [roster?.score]);
  return loadingUntilComplete(events, isComplete);
}

/** Whether the cached events add up to a player's points. If he is boosted, any events will do: they don't have the bonus. */
const hasAllEvents = ({ playerId, score }: ShownPick, roster: ShownRoster, events: readonly Event[]) =>
  !score || (boostersOn(playerId, roster).length ? events.length > 0 : pointsOf(events) === sumOf([score]));

export const eventsOf = ({ playerId }: ShownPick, events: readonly Event[]) =>
  events.filter((event) => event.playerId === playerId);

/** What boosters have added to the points of a player. */
export const bonusOf = ({ playerId, score }: ShownPick, roster: ShownRoster, events: readonly Event[]) =>
  score && events.length && boostersOn(playerId, roster).length ? sumOf([score, -pointsOf(events)]) : 0;

const keyOf = ({ competitionUuid, seasonUuid, gamePeriodId, userId, userExternalId, slot, type }: ShownRoster) => ({
  competitionUuid,
  seasonUuid,
  gamePeriodId,
  userId,
  userExternalId,
  slot,
  type: type === 'lineup' ? ('lineup' as const) : ('team' as const),
});

/** Like `bonusOf`, for a player's panel that was opened from a team: reads the team as it is now. 0 until its points are known. */
export function useLatestBonus(
  openedRoster: ShownRoster | undefined,
  playerId: string,
  events: readonly Event[],
): number {
  const { model: roster } = useModel(
    'entrantRoster',
    openedRoster && openedRoster.score != null ? keyOf(openedRoster) : undefined,
    'localDataOnly',
  );
  const pick = roster?.pickedPlayers.find((picked) => picked.playerId === playerId);
  return roster && pick ? bonusOf(pick, roster, events) : 0;
}

/** Which boosters multiply the points of a player in a team: "Turbo Driver and Mega Driver". */
export function useBoosterNames() {
  const sport = useSport();
  const { formatNames } = useFormat();
  return (playerId: string, roster: ShownRoster) =>
    formatNames(boostersOn(playerId, roster).map((kind) => sport.boosterName(kind)));
}

export function usePickScores(roster: ShownRoster | undefined) {
  const boosterNames = useBoosterNames();
  const { rows, status, refresh } = useRosterEvents(roster);
  const scoreOf = (pick: ShownPick): PickScore => {
    if (pick.score === null) return { score: null, lines: [] };
    if (!roster || status === 'loading') return { score: pick.score };
    const events = eventsOf(pick, rows);
    const total = bonusOf(pick, roster, events);
    return {
      score: pick.score,
      lines: eventLinesOf(events),
      bonus: total ? { name: boosterNames(pick.playerId, roster), total } : undefined,
    };
  };
  return { scoreOf, isFailed: status === 'error', refresh };
}
