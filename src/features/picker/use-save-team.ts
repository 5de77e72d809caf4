// Saves the team: asks for what it still lacks, sends it, and leaves the picker once it is there. After a refusal, or without a
// connection, every pick is still there.

import type { StoreApi } from 'zustand';
import type { Roster } from '../../data/reads';
import { leaveFor, notePlace } from '../../foundation/navigation';
import { playedPeriodIds } from '../../foundation/scope';
import { useScreenStore } from '../../foundation/screen-state';
import { onSessionChange } from '../../foundation/session';
import { operate, readAgain } from '../../foundation/use-store';
import { gameKindLabel, useKitText, useText } from '../../l10n';
import { fetchCaptchaToken } from '../../platform/captcha';
import { now } from '../../shared/clock';
import { firstErrorMessage, isSignedOut, isUnanswered } from '../../shared/errors';
import { isUpcoming } from '../../shared/game-period-status';
import { dayOf } from '../../shared/rosters';
import { showConfirmDialog, showInfoDialog } from '../../ui/kit/confirm-dialog';
import { askForTeam } from './ask-for-team';
import { idsOf, type PickedIds } from './picks';
import { draftOf, keyOf, openingName, openingPicks, type PickerTask, scopeOf } from './saved-team';
import { substitutionsOf } from './substitutions';
import { currentPicks, isChanged, isOnOtherTeam, type TeamPickerController, teamPicker } from './team-picker';
import { usePrepareTeam } from './use-prepare-team';
import { type Saved, useSavedTeam } from './use-saved-team';

async function send(state: TeamPickerController) {
  const { task, rules, name } = state;
  const picks = currentPicks(state);
  return operate('saveRoster', {
    ...scopeOf(task),
    draft: draftOf(task, picks, name),
    saved: task.saved && draftOf(task, openingPicks(task), openingName(task)),
    substitutions: task.type === 'team' ? substitutionsOf(picks, rules) : undefined,
    captcha: { action: 'save_team', token: await fetchCaptchaToken('save_team') },
  });
}

/** In milliseconds. A slow network must not hold up for longer why a save was refused, nor a save in the last minute before its deadline. */
const BRIEFLY = 1500;
const MINUTE = 60_000;

/** The pauses, in milliseconds, after which a save that nobody has answered may have come out of a tunnel. */
const pauses = [15_000, 30_000, 60_000];

/** What was sent of each team until its last save, and not answered: any of it may still arrive. Each save makes a list of its own. */
const unanswered = new Map<string, PickedIds[]>();
onSessionChange((session, earlier) => session?.userId !== earlier?.userId && unanswered.clear());

/** The back end says whether the deadline has passed. */
async function askForPeriods(task: PickerTask) {
  const days = { ...scopeOf(task), parentIds: playedPeriodIds(task.season) };
  const ofDays = task.type === 'lineup' && readAgain('gamePeriods', days);
  await Promise.all([readAgain('season', scopeOf(task)), ofDays]); // the season comes with its game periods
}

/** A refusal may mean that a price has moved, that a booster is used up or that the deadline has passed: then the picker says so. */
async function lookAround(picker: StoreApi<TeamPickerController>) {
  const { getState } = picker;
  const { type, slot, gamePeriodId } = getState().task;
  const scope = scopeOf(getState().task);
  void readAgain('boosters', { ...scope, slot });
  void askForPeriods(getState().task);
  const playerIds = currentPicks(getState()).slots.flatMap(({ player }) => player?.id ?? []);
  const { rows } = await readAgain('pickablePlayers', {
    ...scope,
    gamePeriodId: dayOf({ type, gamePeriodId }),
    playerIds,
  });
  getState().refresh(getState().task, rows);
}

const leavePage = ({ task }: TeamPickerController) => leaveFor(task.type === 'lineup' ? 'lineups' : 'teams');

/** What follows a save is the picker's matter where it isn't a page. */
export function useSaveTeam(onSaved?: (team: Roster | undefined) => void) {
  const t = useText();
  const kit = useKitText();
  const picker = useScreenStore(teamPicker);
  const { finish, claim } = useSavedTeam();
  const prepare = usePrepareTeam();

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

  /** Resolves to the team where it is there after all. `state` is the picker as it was sent. */
  const recover = async (failure: unknown, state: TeamPickerController): Promise<Saved | undefined> => {
    if (picker.getState().isOver) return undefined; // the deadline asks for the team itself, and has its own words
    // A browser sends a save again by itself when the connection breaks: only the second one may have been refused.
    const isRefused = firstErrorMessage(failure) !== undefined;
    const isKnown = await askForTeam(picker, isRefused ? BRIEFLY : undefined);
    const found = claim(state, isKnown && !isRefused);
    const latest = picker.getState();
    if (found || latest.isOver || isOnOtherTeam(latest, state.opening)) return found;
    if (isRefused && isKnown) picker.setState({ sent: state.sent });
    if (isRefused) void lookAround(picker);
    const isWanted = await tellOf(failure);
    return claim() ?? (isWanted ? attempt(picker.getState()) : undefined);
  };

  /** Resolves to the team once it is saved. `opening` is the one that the user has changed, as far as they have seen it. */
  const attempt = async ({ opening }: Pick<TeamPickerController, 'opening'>): Promise<Saved | undefined> => {
    const before = picker.getState();
    if (before.isOver) return undefined;
    picker.setState({ isUnsettled: true });
    // Without an answer, a new team could take the place of one that another phone has made.
    const isRisky = !before.task.saved || before.sent.length;
    const hasTime = (before.deadline ?? 0) - now() > MINUTE;
    await askForTeam(picker, isRisky || hasTime ? undefined : BRIEFLY);
    const known = claim(before);
    const state = picker.getState();
    if (known || state.isOver || isOnOtherTeam(state, opening)) return known; // of another team, they have a look first
    if (isChanged(state)) picker.setState({ sent: [...state.sent, idsOf(currentPicks(state))] });
    try {
      const { roster, substitutionsLeft } = await send(state);
      finish(state, substitutionsLeft);
      return { team: roster };
    } catch (failure) {
      return isSignedOut(failure) ? undefined : recover(failure, state);
    }
  };

  /** An earlier choice that arrives after the newest one would take its place: then that is saved once more. */
  const keepNewest = async (earlier: PickedIds[]) => {
    const { task } = picker.getState();
    const since = now();
    for (const pause of pauses) {
      await new Promise((done) => setTimeout(done, pause));
      if (now() - since > 5 * MINUTE) break; // the phone has slept, and its user may have chosen anew on another one
      await askForPeriods(task);
      picker.setState({ sent: earlier });
      await askForTeam(picker, MINUTE); // nobody waits for it
      picker.setState({ sent: [] });
      if (unanswered.get(keyOf(task)) !== earlier) return; // it was saved anew, or somebody else is there
      const state = picker.getState();
      if (!isChanged(state)) continue;
      const period = state.task.saved?.gamePeriod;
      if (period && !isUpcoming(period)) {
        const item = gameKindLabel(t, task.type);
        return void showInfoDialog({ title: t('itemNotSaved', { item }), message: t('deadlinePassed') });
      }
      earlier.push(idsOf(currentPicks(state))); // without an answer, it may arrive late itself
      if (!(await attempt(state))) return; // who has closed the message about it isn't asked again
    }
    unanswered.delete(keyOf(task));
  };

  return async (): Promise<void> => {
    if (picker.getState().isSaving) return;
    const isStillHere = notePlace();
    const seen = picker.getState();
    const key = keyOf(seen.task);
    const earlier = [...(unanswered.get(key) ?? []), ...seen.sent];
    unanswered.set(key, earlier);
    picker.setState({ isSaving: true });
    let saved: Saved | undefined;
    try {
      if (await prepare()) saved = await attempt(seen);
    } finally {
      if (!saved) {
        picker.setState({ isSaving: false, isUnsettled: false });
        earlier.push(...picker.getState().sent);
      }
    }
    if (saved && earlier.length) void keepNewest(earlier);
    if (!saved || !isStillHere()) return;
    if (onSaved) onSaved(saved.team);
    else void leavePage(picker.getState());
  };
}
