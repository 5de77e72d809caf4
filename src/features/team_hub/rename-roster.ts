// Renames a team. If that seems to fail, checks whether it was saved: perhaps only the answer was lost.
import type { Roster } from '../../data/reads';
import { operate, refetchWithin } from '../../foundation/store/use-store';
import { firstErrorMessage } from '../../shared/errors';
import { rosterName } from '../../shared/rosters';

/**
 * The timeout after a refusal, whose reason the user should see soon. The change may be saved all the same: when a connection breaks,
 * a browser may send the request twice, and only the second one is refused.
 */
const SHORT_TIMEOUT_MS = 1500;

export async function wasSavedDespiteError(failure: unknown, name: string, team: Roster): Promise<boolean> {
  const { competitionUuid, seasonUuid, gamePeriodId, slot } = team;
  const type = team.type === 'lineup' ? 'lineup' : 'team';
  const rosterArgs = { competitionUuid, seasonUuid, type, gamePeriodId, slot } as const;
  const latest = await refetchWithin('roster', rosterArgs, firstErrorMessage(failure) ? SHORT_TIMEOUT_MS : undefined);
  const [savedTeam] = latest?.rows ?? [];
  return savedTeam !== undefined && rosterName(savedTeam) === name;
}

export async function renameRoster(team: Roster, name: string): Promise<void> {
  const { competitionUuid, seasonUuid } = team;
  try {
    await operate('renameRoster', { competitionUuid, seasonUuid, roster: team, name });
  } catch (failure) {
    if (!(await wasSavedDespiteError(failure, name, team))) throw failure;
  }
}
