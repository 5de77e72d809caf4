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

/** By competition or by sport. */
const looks = new Map<string, CompetitionLook>([
  ['motorsport', motorsport],
  ['zud', { teamBadge: { width: 84, height: 48 }, playerPlaceholder: 'rider', pitchRows }],
]);

const reported = new Set<string>();

/** A competition that nobody has drawn for looks like motorsport. Whoever keeps the app hears of it once. */
export function competitionLookOf({ uuid, sportUuid }: { uuid: string; sportUuid: string }): CompetitionLook {
  const look = looks.get(uuid) ?? looks.get(sportUuid);
  if (!look && !reported.has(uuid)) {
    reported.add(uuid);
    reportError(new Error(`There is no look for ${sportUuid}/${uuid}`));
  }
  return look ?? motorsport;
}

export const useCompetitionLook = (): CompetitionLook =>
  useCompetitionScope(({ competition }) => (competition ? competitionLookOf(competition) : motorsport));
