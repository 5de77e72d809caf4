// Asks for what a save needs: a turbo player, and with the very first team the user's favourite team.
import { useEffect } from 'react';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useBoosterTime } from '../../foundation/season/booster-time';
import { useSport } from '../../foundation/season/sport';
import { readOnce, refetchList, type StoreList } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { isBoosterValid } from '../../shared/boosters';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import { saveFavouriteTeam } from './favourite-team';
import { type FavouriteTeamChoice, FavouriteTeamSheet } from './favourite-team-sheet';
import type { PickerBooster } from './picker-boosters';
import { scopeOf } from './saved-team';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';
import { prepareBoosterSheet, useBoosterSheet } from './use-booster-sheet';
import { useIsFirstTeam } from './use-is-first-team';
import { logPicker } from './use-picker-log';

/** Refetches the boosters if the turbo booster isn't loaded yet. */
async function turboOf({ task }: TeamPickerController, time: number) {
  const { slot, type } = task;
  const args = { ...scopeOf(task), slot };
  const turboIn = ({ rows }: StoreList<PickerBooster>) => {
    const turboBoosters = rows.filter(
      (booster) => booster.type === 'turbo' && booster.allowedRosterTypes.includes(type),
    );
    // A booster that is valid at `time` wins. Otherwise the first turbo booster for this type is
    // returned, even though it isn't valid; undefined means there is none at all.
    return turboBoosters.find((booster) => isBoosterValid(booster, time)) ?? turboBoosters[0];
  };
  // An invalid turbo booster in the first list is enough to skip the refetch.
  return turboIn(await readOnce('boosters', args)) ?? turboIn(await refetchList('boosters', args));
}

/** Resolves to whether the save may go on. */
export function usePrepareTeam() {
  const t = useText();
  const sport = useSport();
  const picker = useScreenStore(teamPicker);
  const screen = useThisScreen();
  const showBoosterSheet = useBoosterSheet();
  const isFirstTeam = useIsFirstTeam();
  const time = useBoosterTime(useScreen(teamPicker, ({ task }) => task.gamePeriodId));
  useEffect(prepareBoosterSheet, []);
  return async (): Promise<boolean> => {
    const state = picker.getState();
    // Both conditions count: a new team gets the sheet even if a turbo player is already picked.
    if (state.task.saved && currentPicks(state).turbo) return true;
    const turbo = await turboOf(state, time);
    // The period may have begun while the boosters were loading; then neither a dialog nor the
    // sheet opens.
    if (picker.getState().hasPeriodBegun) return false;
    if (!turbo) {
      await showInfoDialog({ title: sport.boosterName('turbo'), message: t('boostersNotLoaded') });
      return false;
    }
    // Confirming isn't enough, a turbo player must be picked too. The picks are read again because
    // `state` dates from before the sheet.
    if (!(await showBoosterSheet(turbo, { isSaving: true })) || !currentPicks(picker.getState()).turbo) return false;
    if (!isFirstTeam) return true;
    logPicker(state, 'open_favourite_team_modal');
    const choice = await showAppModal<FavouriteTeamChoice>((close) => <FavouriteTeamSheet onChosen={close} />, {
      screen,
    });
    // Closing the sheet without a choice stops the save, but the turbo player confirmed before it
    // isn't taken back here. At the next attempt a new team is asked for both again.
    if (!choice) return false;
    // The save neither waits for this nor fails with it: the user can choose a favourite team again.
    saveFavouriteTeam(choice).catch(reportError);
    // Reached without waiting for the favourite team, so a slow request doesn't hold up the save.
    return true;
  };
}
