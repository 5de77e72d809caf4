// Whether a change of a team that seemed to fail has been made all the same: only its answer may have been lost.
import { operate, readAgainWithin } from '../../foundation/use-store';
import { firstErrorMessage } from '../../shared/errors';
import { rosterName } from '../../shared/rosters';
import type { Team } from './duplicate-roster';

export async function hasArrived(failure: unknown, name: string, team: Team): Promise<boolean> {
  if (firstErrorMessage(failure)) return false;
  const { competitionUuid, seasonUuid, gamePeriodId, slot } = team;
  const type = team.type === 'lineup' ? 'lineup' : 'team';
  const latest = await readAgainWithin('roster', { competitionUuid, seasonUuid, type, gamePeriodId, slot });
  const [found] = latest?.rows ?? [];
  return found !== undefined && rosterName(found) === name;
}

export async function renameRoster(team: Team, name: string): Promise<void> {
  const { competitionUuid, seasonUuid } = team;
  try {
    await operate('renameRoster', { competitionUuid, seasonUuid, roster: team, name });
  } catch (failure) {
    if (!(await hasArrived(failure, name, team))) throw failure;
  }
}
