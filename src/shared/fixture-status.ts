// Where a session or match stands, by its start: the back end sends no status.

export type FixtureStatus = 'unknown' | 'upcoming' | 'started' | 'finished';

const LENGTH = 3 * 3_600_000;

export function fixtureStatus(kickoffAt: Date | null | undefined, now: number): FixtureStatus {
  if (!kickoffAt) return 'unknown';
  const elapsed = now - kickoffAt.getTime();
  if (elapsed <= 0) return 'upcoming';
  return elapsed <= LENGTH ? 'started' : 'finished';
}
