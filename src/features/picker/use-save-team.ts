// Saves the team: asks for what it still lacks, sends it, and leaves the picker once it is there. After a refusal, or without a
// connection, every pick is still there.

import type { StoreApi } from 'zustand';
import type { Roster } from '../../data/reads';
import { leaveFor, notePlace } from '../../foundation/navigation';
import { playedPeriodIds } from '../../foundation/scope';
import { useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { operate, readAgain, readAgainWithin } from '../../foundation/use-store';
import { gameKindLabel, useFormat, useKitText, useText } from '../../l10n';
import { fetchCaptchaToken } from '../../platform/captcha';
import { firstErrorMessage, isSignedOut, isUnanswered } from '../../shared/errors';
import { dayOf } from '../../shared/rosters';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { startHistory } from './history';
import { draftOf, openingName, openingPicks } from './saved-team';
import { substitutionsOf } from './substitutions';
import { currentPicks, isChanged, isOnOtherTeam, type TeamPickerController, teamPicker } from './team-picker';
import { logPicker } from './use-picker-log';
import { usePrepareTeam } from './use-prepare-team';

async function send(state: TeamPickerController) {
  const { task, rules, name } = state;
  const picks = currentPicks(state);
  return operate('saveRoster', {
    competitionUuid: task.season.competitionUuid,
    seasonUuid: task.season.uuid,
    draft: draftOf(task, picks, name),
    saved: task.saved && draftOf(task, openingPicks(task), openingName(task)),
    substitutions: task.type === 'team' ? substitutionsOf(picks, rules) : undefined,
    captcha: { action: 'save_team', token: await fetchCaptchaToken('save_team') },
  });
}

/** For a look at what another device has made of the team, in milliseconds. A slow network must not hold a save up for long. */
const BEFORE_SAVE = 1500;

/** Resolves to the team as the back end has it, as far as it says so. */
async function lookAgain({ getState }: StoreApi<TeamPickerController>, patience?: number): Promise<Roster | undefined> {
  const { season, type, gamePeriodId, slot } = getState().task;
  const scope = { competitionUuid: season.competitionUuid, seasonUuid: season.uuid };
  const latest = await readAgainWithin('roster', { ...scope, type, gamePeriodId, slot }, patience);
  const saved = latest?.rows[0];
  if (saved) getState().refresh({ ...getState().task, saved });
  return saved;
}

/** A refusal may mean that a price has moved, that a booster is used up or that the deadline has passed: then the picker says so. */
async function lookAround(picker: StoreApi<TeamPickerController>) {
  const { getState } = picker;
  const { season, type, slot, gamePeriodId } = getState().task;
  const scope = { competitionUuid: season.competitionUuid, seasonUuid: season.uuid };
  void lookAgain(picker);
  void readAgain('boosters', { ...scope, slot });
  void readAgain('season', scope); // with its game periods
  if (type === 'lineup') void readAgain('gamePeriods', { ...scope, parentIds: playedPeriodIds(season) });
  const playerIds = currentPicks(getState()).slots.flatMap(({ player }) => player?.id ?? []);
  const { rows } = await readAgain('pickablePlayers', {
    ...scope,
    gamePeriodId: dayOf({ type, gamePeriodId }),
    playerIds,
  });
  getState().refresh(getState().task, rows);
}

interface Saved {
  /** As the cache has it, if it does. */
  team: Roster | undefined;
}

const leavePage = ({ task }: TeamPickerController) => leaveFor(task.type === 'lineup' ? 'lineups' : 'teams');

/** What follows a save is the picker's matter where it isn't a page. */
export function useSaveTeam(onSaved?: (team: Roster | undefined) => void) {
  const t = useText();
  const kit = useKitText();
  const { formatNoun } = useFormat();
  const sport = useSport();
  const picker = useScreenStore(teamPicker);
  const prepare = usePrepareTeam();

  const praise = ({ task }: TeamPickerController, left: number | undefined) => {
    const item = gameKindLabel(t, task.type);
    if (!task.saved) return t('itemCreated', { item });
    const saved = t('itemSaved', { item });
    if (task.type !== 'team' || task.saved.gamePeriod?.order === 1 || left === undefined) return saved;
    const period = formatNoun(sport.gamePeriodWord);
    return t('substitutionsLeftInKestrum', { prefix: saved, count: left, period });
  };

  /** Resolves to whether the user wants to try again. */
  const tellOf = (error: unknown): Promise<boolean> => {
    const said = firstErrorMessage(error);
    const item = gameKindLabel(t, picker.getState().task.type);
    return showConfirmDialog({
      title: said ? t('internalError') : t('itemNotSaved', { item }),
      message: said ?? t(isUnanswered(error) ? 'nothingIsLost' : 'refusedForNow'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
  };

  const finish = (state: TeamPickerController, substitutionsLeft?: number) => {
    const saved = currentPicks(state);
    const task = { ...state.task, firstName: state.name }; // nothing is left to be saved, a new team's name included
    picker.setState({ opening: saved, history: startHistory(saved), task });
    logPicker(state, 'save');
    showSnackMessage(praise(state, substitutionsLeft));
  };

  /** Resolves to the team where the back end has it already as it is here: only an answer was lost. */
  const findSaved = async (patience?: number): Promise<Saved | undefined> => {
    const state = picker.getState();
    const team = await lookAgain(picker, patience);
    if (!team || !isChanged(state) || isChanged(picker.getState())) return undefined;
    finish(state);
    return { team };
  };

  /** Resolves to the team once it is saved. `opening` is the one that the user has changed, as far as they have seen it. */
  const attempt = async ({ opening }: Pick<TeamPickerController, 'opening'>): Promise<Saved | undefined> => {
    const known = await findSaved(BEFORE_SAVE);
    const state = picker.getState();
    if (known || isOnOtherTeam(state, opening)) return known; // of another team, they have a look first
    picker.setState({ sent: currentPicks(state) });
    try {
      const { roster, substitutionsLeft } = await send(state);
      finish(state, substitutionsLeft);
      return { team: roster };
    } catch (failure) {
      if (isSignedOut(failure)) return undefined;
      if (firstErrorMessage(failure)) void lookAround(picker);
      else {
        const found = await findSaved();
        if (found || isOnOtherTeam(picker.getState(), state.opening)) return found;
      }
      return (await tellOf(failure)) ? attempt(picker.getState()) : undefined;
    }
  };

  return async (): Promise<void> => {
    if (picker.getState().isSaving) return;
    const isStillHere = notePlace();
    const seen = picker.getState();
    picker.setState({ isSaving: true });
    let saved: Saved | undefined;
    try {
      if (await prepare()) saved = await attempt(seen);
    } finally {
      if (!saved) picker.setState({ isSaving: false });
    }
    if (!saved || !isStillHere()) return;
    if (onSaved) onSaved(saved.team);
    else void leavePage(picker.getState());
  };
}
