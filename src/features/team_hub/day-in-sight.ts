// Keeps the lineups on the screen as their day begins, from when on an address that names no day is about the next one.
import { useState } from 'react';
import { useQuery } from '../../foundation/navigation';
import type { useRosterPeriod } from '../../foundation/roster-period';
import { now } from '../../shared/clock';
import { isUpcoming } from '../../shared/game-period-status';

/** In milliseconds. Whoever finds the page open after that comes for the next day. */
const VISIT = 12 * 3_600_000;

/** The id of the period that the page is about. Whoever comes back later begins with the next one. */
export function usePeriodInSight({ periods, periodId }: ReturnType<typeof useRosterPeriod>): string | undefined {
  const query = useQuery();
  const [seen, setSeen] = useState({ id: periodId, query, since: now() });
  const last = seen.query === query ? periods.rows.find(({ id }) => id === seen.id) : undefined;
  const start = Number(last?.startsAt);
  const hasBegunHere = last && !isUpcoming(last) && start >= seen.since && now() < start + VISIT;
  const id = hasBegunHere ? last.id : periodId;
  const isKnown = id !== undefined; // as the weekend begins, the days of the next one come along
  if (isKnown && (id !== seen.id || query !== seen.query)) setSeen({ id, query, since: now() });
  return id;
}
