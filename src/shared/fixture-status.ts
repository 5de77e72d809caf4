// The status of a session or match, from its start time: the back end sends none.

type FixtureStatus = 'unknown' | 'upcoming' | 'started' | 'finished';

const DURATION_MS = 3 * 3_600_000;

/** When the status changes next, in milliseconds since 1970. Infinity if it won't. */
export function nextStatusAt(kickoffAt: Date | null | undefined, now: number): number {
  const start = kickoffAt?.getTime() ?? Number.NEGATIVE_INFINITY;
  return [start, start + DURATION_MS].find((time) => time >= now) ?? Number.POSITIVE_INFINITY;
}

export function fixtureStatus(kickoffAt: Date | null | undefined, now: number): FixtureStatus {
  if (!kickoffAt) return 'unknown';
  const elapsed = now - kickoffAt.getTime();
  if (elapsed <= 0) return 'upcoming';
  return elapsed <= DURATION_MS ? 'started' : 'finished';
}
