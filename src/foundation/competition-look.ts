// How a competition's teams and players are pictured: `useCompetitionLook().pitchRows`.
import { useCompetitionScope } from './scope';

export interface CompetitionLook {
  /** The badge of a team, in pixels. */
  teamBadge: { width: number; height: number };
  /** What stands in an empty place of the pitch. */
  playerPlaceholder: 'driver' | 'rider';
  /** Slot numbers, row by row. */
  pitchRows: readonly (readonly number[])[];
}

const pitchRows = [[1, 2, 3], [4, 5], [6]];

const motorsport: CompetitionLook = {
  teamBadge: { width: 110, height: 24 },
  playerPlaceholder: 'driver',
  pitchRows,
};

const looks = new Map<string, CompetitionLook>([
  ['motorsport', motorsport],
  ['zud', { teamBadge: { width: 84, height: 48 }, playerPlaceholder: 'rider', pitchRows }],
]);

export const useCompetitionLook = (): CompetitionLook =>
  useCompetitionScope(({ scope }) => looks.get(scope?.competitionUuid ?? '') ?? motorsport);
