// Tells what each player of a team has scored for it, and why: the same on all screens that explain points.
import type { PickedPlayer, Roster } from '../../data/reads';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { useFormat } from '../../l10n';
import type { Event } from '../../models/event';
import { boostersOn } from '../../shared/boosters';
import { type EventLine, eventLinesOf, pointsOf } from '../../shared/scoring';
import type { PointsBonus } from './events-table';
import { wholeList } from './whole-list';

export interface PickScore {
  score: number;
  /** Left out while they are loading. */
  lines?: readonly EventLine[];
  bonus?: PointsBonus;
}

export function useRosterEvents(roster: Roster | undefined) {
  const { competitionUuid = '', seasonUuid = '', id = '', externalId = '', gamePeriodId = '' } = roster ?? {};
  const events = useStore(
    'rosterEvents',
    roster && { competitionUuid, seasonUuid, rosterId: id, externalId, gamePeriodId },
  );
  const isExplained = (rows: readonly Event[]) =>
    !roster || roster.pickedPlayers.every((pick) => !pick.score || eventsOf(pick, rows).length > 0);
  return wholeList(events, isExplained);
}

export const eventsOf = ({ playerId }: PickedPlayer, events: readonly Event[]) =>
  events.filter((event) => event.playerId === playerId);

/** What boosters have added to the points of a player. */
export const bonusOf = (pick: PickedPlayer, roster: Roster, events: readonly Event[]) =>
  events.length && boostersOn(pick.playerId, roster).length ? pick.score - pointsOf(events) : 0;

export function usePickScores(roster: Roster | undefined) {
  const sport = useSport();
  const { formatNames } = useFormat();
  const { rows, status, refresh } = useRosterEvents(roster);
  const scoreOf = (pick: PickedPlayer): PickScore => {
    if (!roster || status === 'loading') return { score: pick.score };
    const events = eventsOf(pick, rows);
    const total = bonusOf(pick, roster, events);
    const name = formatNames(boostersOn(pick.playerId, roster).map((kind) => sport.boosterName(kind)));
    return {
      score: total ? pick.score : pointsOf(events),
      lines: eventLinesOf(events),
      bonus: total ? { name, total } : undefined,
    };
  };
  return { scoreOf, isFailed: status === 'error', refresh };
}
