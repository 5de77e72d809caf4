// Asks for what the team still lacks, saves it, and then leaves the picker. If the save fails, all picks are kept.

import type { StoreApi } from 'zustand';
import type { Roster } from '../../data/reads';
import { leaveFor, rememberPage } from '../../foundation/navigation/navigation';
import { useScreenStore } from '../../foundation/screen-state';
import { playedPeriodIds } from '../../foundation/season/scope';
import { operate, refetchList } from '../../foundation/store/use-store';
import { gameKindLabel, useKitText, useText } from '../../l10n';
import { fetchCaptchaToken } from '../../platform/captcha';
import { now } from '../../shared/clock';
import { firstErrorMessage, isSignedOut, isUnanswered } from '../../shared/errors';
import { pricingDayOf } from '../../shared/rosters';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { idsOf } from './picks';
import { refetchTeam } from './refetch-team';
import { draftOf, savedNameOf, savedPicksOf, scopeOf } from './saved-team';
import { substitutionsOf } from './substitutions';
import { currentPicks, isChanged, isSavedTeamUnseen, type TeamPickerController, teamPicker } from './team-picker';
import { usePrepareTeam } from './use-prepare-team';
import { type SaveResult, useSavedTeam } from './use-saved-team';

async function send(state: TeamPickerController) {
  const { task, rules, name } = state;
  const picks = currentPicks(state);
  return operate('saveRoster', {
    ...scopeOf(task),
    draft: draftOf(task, picks, name),
    saved: task.saved && draftOf(task, savedPicksOf(task), savedNameOf(task)),
    substitutions: task.type === 'team' ? substitutionsOf(picks, rules) : undefined,
    captcha: { action: 'save_team', token: await fetchCaptchaToken('save_team') },
  });
}

/** In milliseconds: how long a refetch may delay the reason of a refusal, or a save in the last minute before its deadline. */
const SHORT_TIMEOUT_MS = 1500;
const MINUTE_MS = 60_000;

/** Refetches what a save may be refused for, so that the picker shows it: a new price, a used booster or the deadline. */
async function refetchAfterRefusal(picker: StoreApi<TeamPickerController>) {
  const { getState } = picker;
  const { season, type, slot, gamePeriodId } = getState().task;
  const scope = scopeOf(getState().task);
  void refetchList('boosters', { ...scope, slot });
  void refetchList('season', scope); // with its game periods
  if (type === 'lineup') void refetchList('gamePeriods', { ...scope, parentIds: playedPeriodIds(season) });
  const playerIds = currentPicks(getState()).slots.flatMap(({ player }) => player?.id ?? []);
  const { rows } = await refetchList('pickablePlayers', {
    ...scope,
    gamePeriodId: pricingDayOf({ type, gamePeriodId }),
    playerIds,
  });
  getState().refresh(getState().task, rows);
}

const leavePage = ({ task }: TeamPickerController) => leaveFor(`${task.type}s`);

/** Calls `onSaved` after a save, or leaves the page if there is none. */
export function useSaveTeam(onSaved?: (team: Roster | undefined) => void) {
  const t = useText();
  const kit = useKitText();
  const picker = useScreenStore(teamPicker);
  const { markSaved, confirmIfSaved } = useSavedTeam();
  const prepare = usePrepareTeam();

  /** Resolves to whether the user wants to try again. */
  const showError = (error: unknown): Promise<boolean> => {
    const errorMessage = firstErrorMessage(error);
    const item = gameKindLabel(t, picker.getState().task.type);
    return showConfirmDialog({
      title: errorMessage ? t('internalError') : t('itemNotSaved', { item }),
      message: errorMessage ?? t(isUnanswered(error) ? 'nothingIsLost' : 'refusedForNow'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
  };

  /** Resolves to the team if it is saved after all, or by a retry. `state` is what was sent. */
  const recover = async (failure: unknown, state: TeamPickerController): Promise<SaveResult | undefined> => {
    if (picker.getState().hasPeriodBegun) return undefined; // `useDeadline` refetches the team, and shows a message of its own
    // When the connection breaks, a browser repeats a save by itself: the first one may have arrived, and only the second been refused.
    const isRefused = firstErrorMessage(failure) !== undefined;
    const isRefetched = await refetchTeam(picker, isRefused ? SHORT_TIMEOUT_MS : undefined);
    const savedTeam = confirmIfSaved(state, isRefetched && !isRefused);
    const latest = picker.getState();
    if (savedTeam || latest.hasPeriodBegun || isSavedTeamUnseen(latest, state.savedPicks)) return savedTeam;
    if (isRefused && isRefetched) picker.setState({ sent: state.sent });
    if (isRefused) void refetchAfterRefusal(picker);
    const isRetryWanted = await showError(failure);
    return confirmIfSaved() ?? (isRetryWanted ? attempt(picker.getState()) : undefined);
  };

  /** Resolves to the team once it is saved. `savedPicks` is the saved team that the user saw when they changed it. */
  const attempt = async ({ savedPicks }: Pick<TeamPickerController, 'savedPicks'>): Promise<SaveResult | undefined> => {
    const before = picker.getState();
    if (before.hasPeriodBegun) return undefined;
    picker.setState({ isUnsettled: true });
    // Without an answer, a new team could take the place of one that another phone has made.
    const isRisky = !before.task.saved || before.sent.length;
    const hasTime = (before.deadline ?? 0) - now() > MINUTE_MS;
    await refetchTeam(picker, isRisky || hasTime ? undefined : SHORT_TIMEOUT_MS);
    const savedTeam = confirmIfSaved(before);
    const state = picker.getState();
    if (savedTeam || state.hasPeriodBegun || isSavedTeamUnseen(state, savedPicks)) return savedTeam; // the user first sees what has changed elsewhere
    if (isChanged(state)) picker.setState({ sent: [...state.sent, idsOf(currentPicks(state))] });
    try {
      const { roster, substitutionsLeft } = await send(state);
      markSaved(state, substitutionsLeft);
      return { team: roster };
    } catch (failure) {
      return isSignedOut(failure) ? undefined : recover(failure, state);
    }
  };

  return async (): Promise<void> => {
    if (picker.getState().isSaving) return;
    const isStillHere = rememberPage();
    const stateAtTap = picker.getState();
    picker.setState({ isSaving: true });
    let saved: SaveResult | undefined;
    try {
      if (await prepare()) saved = await attempt(stateAtTap);
    } finally {
      if (!saved) picker.setState({ isSaving: false, isUnsettled: false });
    }
    if (!saved || !isStillHere()) return;
    if (onSaved) onSaved(saved.team);
    else void leavePage(picker.getState());
  };
}
