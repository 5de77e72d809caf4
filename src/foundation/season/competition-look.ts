// How a competition's teams and players are pictured: `useCompetitionLook().pitchRows`.
import { type Sport, sportOf } from '../../shared/sports';
import { useCompetitionScope } from './scope';

interface CompetitionLook {
  /** The badge of a team, in pixels. */
  teamBadge: { width: number; height: number };
  /** A team without a picture is drawn as a motorbike, not as a car. */
  hasBikes: boolean;
  /** Slot numbers, row by row. */
  pitchRows: readonly (readonly number[])[];
}

const pitchRows = [[1, 2, 3], [4, 5], [6]];

const motorsport: CompetitionLook = {
  teamBadge: { width: 110, height: 24 },
  hasBikes: false,
  pitchRows,
};

const motorcycles: CompetitionLook = {
  teamBadge: { width: 84, height: 48 },
  hasBikes: true,
  pitchRows,
};

/** Null for a sport without a look of its own. */
const looks: Record<Sport, CompetitionLook | null> = { motorsport, football: null, basketball: null };

const reported = new Set<string>();

/** Without a look of its own, a competition looks like motorsport, and is reported once. */
export function competitionLookOf(competition: { uuid: string; sportUuid: string }): CompetitionLook {
  const { uuid, sportUuid } = competition;
  if (uuid === 'zud' || sportUuid === 'zud') return motorcycles;
  const sport = sportOf(competition);
  const look = sport && looks[sport];
  if (!look && !reported.has(uuid)) {
    reported.add(uuid);
    reportError(new Error(`There is no look for ${sportUuid}/${uuid}`));
  }
  return look ?? motorsport;
}

export const useCompetitionLook = (): CompetitionLook =>
  useCompetitionScope(({ competition }) => (competition ? competitionLookOf(competition) : motorsport));
