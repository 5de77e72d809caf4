// The matches or sessions of a game period by start time, each with its current status.
import { useEffect, useState } from 'react';
import type { ReadRow } from '../../data/reads';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { now } from '../../shared/clock';
import { fixtureStatus, nextStatusAt } from '../../shared/fixture-status';
import { watchCountdown } from '../../ui/kit/countdown-clock';

/** A countdown ends up to a second early. */
const MARGIN_MS = 1000;

export type Fixture = ReadRow<'fixtures'>;

export function usePeriodFixtures(gamePeriodId: string) {
  const scope = useSeasonScope();
  const list = useStore('fixtures', scope && { ...scope, gamePeriodId });
  const [time, setTime] = useState(now);
  const nextChange = Math.min(...list.rows.map(({ kickoffAt }) => nextStatusAt(kickoffAt, time)));
  useEffect(() => {
    if (Number.isFinite(nextChange))
      return watchCountdown(nextChange + MARGIN_MS, (remaining) => remaining || setTime(now()));
  }, [nextChange]);
  return { ...list, rows: list.rows.map((row) => ({ ...row, status: fixtureStatus(row.kickoffAt, time) })) };
}

/** Names a session by its kind, a match by its teams. */
export function useFixtureName() {
  const { fixtureLabel } = useSport();
  const season = useSeason();
  return (fixture: Fixture) => fixtureLabel(fixture, season ?? { showAwayTeamFirst: false });
}
