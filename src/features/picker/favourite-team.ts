/*
 * Saves the favourite first, and opts in only afterwards and only with consent, so a failed save
 * means no opt-in is attempted.
 */
import { saveSetting } from '../../foundation/settings';
import { operate } from '../../foundation/store/use-store';
import { logEvent } from '../../platform/analytics';
import type { FavouriteTeamChoice } from './favourite-team-sheet';

async function optIn({ competitionUuid, seasonUuid, id, slug }: FavouriteTeamChoice['team']) {
  await operate('optInToTeam', { competitionUuid, seasonUuid, id, slug });
  logEvent('opted_in', { team: id });
  // Reached only once the opt-in has succeeded; a failed one leaves this setting unwritten.
  await saveSetting(`modal:TeamMarketingOptInModal-${competitionUuid}-${id}-${seasonUuid}`, 'true');
}

/** Rejects if the favourite isn't saved, not if only the opt-in fails. */
export async function saveFavouriteTeam({ team, isOptedIn }: FavouriteTeamChoice): Promise<void> {
  const { competitionUuid, seasonUuid, id: teamId } = team;
  await operate('saveFavouriteTeam', { competitionUuid, seasonUuid, teamId });
  logEvent('save_favourite_team', { team: teamId });
  // Catches a failure of either step in `optIn`.
  if (isOptedIn) await optIn(team).catch(reportError);
}
