// What a team needs before it is saved: a turbo player, and for the very first one its user's favourite team.
import { useSeasonScope } from '../../foundation/scope';
import { useScreenStore } from '../../foundation/screen-state';
import { saveSetting } from '../../foundation/settings';
import { operate, readOnce } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { logEvent } from '../../platform/analytics';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { showAppModal } from '../../ui/kit/overlays';
import type { FavouriteTeamChoice } from './favourite-team-sheet';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';
import { useBoosterSheet } from './use-booster-sheet';
import { useIsFreshLineup } from './use-is-fresh-lineup';
import { logPicker } from './use-picker-log';

/** The boosters may not have come yet when somebody is quick. */
async function turboOf({ task }: TeamPickerController) {
  const { season, slot, type } = task;
  const args = { competitionUuid: season.competitionUuid, seasonUuid: season.uuid, slot };
  const { rows } = await readOnce('boosters', args);
  return rows.find((booster) => booster.type === 'turbo' && booster.allowedRosterTypes.includes(type));
}

/** Nobody's first team fails for this: the choice can be made again in the settings. */
async function saveChoice({ team, isOptedIn }: FavouriteTeamChoice) {
  const season = { competitionUuid: team.competitionUuid, seasonUuid: team.seasonUuid };
  try {
    await operate('saveFavouriteTeam', { ...season, teamId: team.id });
    logEvent('save_favourite_team', { team: team.id });
    if (!isOptedIn) return;
    await operate('optInToTeam', { ...season, id: team.id });
    logEvent('opted_in', { team: team.id });
    await saveSetting(`modal:TeamMarketingOptInModal-${team.competitionUuid}-${team.id}-${team.seasonUuid}`, 'true');
  } catch (error) {
    reportError(error);
  }
}

/** Resolves to whether the save may go on. */
export function usePrepareTeam() {
  const t = useText();
  const scope = useSeasonScope();
  const picker = useScreenStore(teamPicker);
  const showBoosterSheet = useBoosterSheet();
  const isFresh = useIsFreshLineup();
  return async (): Promise<boolean> => {
    const state = picker.getState();
    if (state.task.saved && currentPicks(state).turbo) return true;
    const turbo = await turboOf(state);
    if (!turbo) {
      await showInfoDialog({ title: t('turboPlayer'), message: t('boostersNotLoaded') });
      return false;
    }
    if (!(await showBoosterSheet(turbo, { isSaving: true })) || !currentPicks(picker.getState()).turbo) return false;
    if (!isFresh || !scope) return true;
    logPicker(state, 'open_favourite_team_modal');
    const { default: FavouriteTeamSheet } = await import('./favourite-team-sheet');
    const choice = await showAppModal<FavouriteTeamChoice>((close) => <FavouriteTeamSheet onChosen={close} />);
    if (!choice) return false;
    await saveChoice(choice);
    return true;
  };
}
