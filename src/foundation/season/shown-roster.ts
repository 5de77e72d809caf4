// A team as screens show it: its points may still be loading, or there may be none.
import type { PickedPlayer, Roster } from '../../data/reads';
import type { Points } from '../../shared/scoring';

export type ShownPick = Omit<PickedPlayer, 'score'> & { score: Points };

export interface ShownRoster extends Omit<Roster, 'score' | 'gameweekScore' | 'pickedPlayers'> {
  score: Points;
  gameweekScore: Points;
  pickedPlayers: readonly ShownPick[];
}

/** With null, the team has no points; with undefined, they are loading. */
export const withAllPoints = (roster: Roster, points: null | undefined): ShownRoster => ({
  ...roster,
  score: points,
  gameweekScore: points,
  pickedPlayers: roster.pickedPlayers.map((pick) => ({ ...pick, score: points })),
});

/** A game period that was called off has no points. */
export const withPeriodPoints = (roster: Roster, period: { isCancelled: boolean } | undefined): ShownRoster =>
  period?.isCancelled ? withAllPoints(roster, null) : roster;
