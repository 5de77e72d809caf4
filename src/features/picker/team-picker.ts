// The state of a team picker: the picked team with its undo and redo, the selected place, and what is under way.
//
//   <ScreenScope of={teamPicker} options={task}> … useScreen(teamPicker, ({ history }) => history.present.remaining) … </ScreenScope>
import { screenStateFrom } from '../../foundation/screen-state';
import type { ShownPlayer } from '../players';
import { type History, push, redo, startHistory, undo, undoAll } from './history';
import {
  addPlayer,
  addPlayers,
  boostPlayer,
  clear,
  idsOf,
  isComplete,
  isSameTeam,
  type Multiplier,
  mergeTeams,
  nextEmptySlot,
  type PickedIds,
  type Picks,
  type PlayedWildcard,
  pickAgain,
  playWildcard,
  removeAt,
} from './picks';
import { type PickerTask, rulesOf, savedNameOf, savedPicksOf } from './saved-team';
import { countSubstitutions, type SubstitutionRules } from './substitutions';

/** A limit that a change has exceeded. The user is warned, but the change is kept. */
export type PickerAlert = 'budget-exceeded' | 'substitutions-exceeded';

export interface UnsavedRoster extends PickedIds {
  /** The saved team that the user has changed. */
  before?: PickedIds;
  /** Only for a new team. */
  name?: string;
  /** The team of each save that wasn't answered. */
  sent?: readonly PickedIds[];
}

export interface TeamPickerController {
  task: PickerTask;
  rules: SubstitutionRules;
  /** The team as it is saved. */
  savedPicks: Picks;
  /** The team of each save that wasn't answered. Any of them may be saved all the same. */
  sent: readonly PickedIds[];
  history: History<Picks>;
  /** The index of the place for the next player. */
  selected: number | null;
  /** Not part of undo and redo. */
  name: string;
  isPlayerSelectorVisible: boolean;
  /** A save, its check after the deadline, or an autofill is under way. */
  isSaving: boolean;
  /** A save is running or showing its result, or picks are being restored after a reload. The deadline waits for that. */
  isUnsettled: boolean;
  /** Nothing can be saved any more. */
  hasPeriodBegun: boolean;
  /** When the game period begins, in milliseconds. Undefined while unknown. */
  deadline: number | undefined;

  selectSlot: (index: number | null) => void;
  addPlayers: (players: readonly ShownPlayer[]) => PickerAlert | undefined;
  removeAt: (index: number) => void;
  clear: () => void;
  boostPlayer: (booster: Multiplier, playerId: string) => void;
  /** With null, the wildcard is taken back. */
  playWildcard: (wildcard: PlayedWildcard | null) => void;
  undo: () => void;
  undoAll: () => void;
  redo: () => void;
  /** Takes back all changes since `before`. They can't be redone. */
  rewind: (before: Pick<TeamPickerController, 'history' | 'savedPicks'>) => void;
  /** Restores unsaved picks after a reload. Those of a new team are dropped if its slot has a team by now, such as a copy. */
  resume: (unsaved: UnsavedRoster, players: readonly ShownPlayer[]) => void;
  discard: () => void;
  /** Takes newer data of the team and the season, and of `players` added in this edit. Unsaved changes are kept. */
  refresh: (task: PickerTask, players?: readonly ShownPlayer[]) => void;
}

export const currentPicks = ({ history }: TeamPickerController) => history.present;

/** The players added at any step of this edit, with what they cost. After a save, there is a single step, whose `charged` is outdated. */
export function boughtIn({ past, present, future }: History<Picks>) {
  const steps = [...past, present, ...future];
  return steps.flatMap(({ slots }) =>
    slots.flatMap(({ player, charged }) =>
      player && charged !== undefined && steps.length > 1 ? { id: player.id, charged } : [],
    ),
  );
}

/** Whether the saved team is now neither `seenPicks` nor one that was picked here: the user should see it before a save. */
export const isSavedTeamUnseen = (state: TeamPickerController, seenPicks: Picks) =>
  ![seenPicks, ...state.sent, currentPicks(state)].some((seen) => isSameTeam(state.savedPicks, seen));

/** Like `isSavedTeamUnseen`, except for a turbo booster taken from a player who got too expensive: that has a message of its own. */
export function isChangedElsewhere(state: TeamPickerController, seenPicks: Picks): boolean {
  const isDemoted = seenPicks.turbo?.playerId === state.task.saved?.demotedTurboPlayerId;
  return isSavedTeamUnseen(state, isDemoted ? { ...seenPicks, turbo: state.savedPicks.turbo } : seenPicks);
}

/** Whether there are unsaved changes. The name of a new team is one, since it is saved with the players. */
export const isChanged = ({ history, savedPicks, name, task }: TeamPickerController) =>
  !isSameTeam(history.present, savedPicks) || (!task.saved && name !== savedNameOf(task));

/** Whether a save without an answer has arrived: the saved team is as it was sent, and as it is picked here. */
export const hasSaveArrived = (state: TeamPickerController) =>
  !isChanged(state) && state.sent.some((team) => isSameTeam(state.savedPicks, team));

/** `isSaving` with a complete team is a save, and with an incomplete one an autofill. */
export const isBeingSaved = (state: TeamPickerController) => state.isSaving && isComplete(currentPicks(state));

function alertFor(picks: Picks, rules: SubstitutionRules): PickerAlert | undefined {
  if (picks.remaining < 0) return 'budget-exceeded';
  return countSubstitutions(picks, rules).left < 0 ? 'substitutions-exceeded' : undefined;
}

/**
 * Repeats a history on the team as it is saved now, at current prices: prices move during an edit, and another device may have changed
 * the team. `before` is the saved team that the history began with.
 */
function rebase(
  savedPicks: Picks,
  { past, present, future }: History<Picks>,
  before: PickedIds,
  latest: readonly ShownPlayer[] = [],
) {
  const states = [savedPicks, present, ...past, ...future];
  const players = [...latest, ...states.flatMap(({ slots }) => slots.flatMap(({ player }) => player ?? []))];
  const repick = (picks: Picks) => pickAgain(savedPicks, mergeTeams(idsOf(savedPicks), idsOf(picks), before), players);
  return { past: past.map(repick), present: repick(present), future: future.map(repick) };
}

export const teamPicker = screenStateFrom<TeamPickerController, PickerTask>((task) => (set, get) => {
  const savedPicks = savedPicksOf(task);
  const changeHistory = (step: (history: History<Picks>) => History<Picks>) =>
    set(({ history }) => ({ history: step(history) }));
  const change = (next: Picks) => changeHistory((history) => push(history, next));
  return {
    task,
    rules: rulesOf(task),
    savedPicks,
    history: startHistory(savedPicks),
    selected: null,
    name: savedNameOf(task),
    isPlayerSelectorVisible: false,
    sent: [],
    isSaving: false,
    isUnsettled: false,
    hasPeriodBegun: false,
    deadline: undefined,

    selectSlot: (selected) => set({ selected }),
    addPlayers(players) {
      const { history, selected, rules } = get();
      const [only] = players;
      const next =
        players.length === 1 && only
          ? addPlayer(history.present, only, selected)
          : addPlayers(history.present, players);
      if (next === history.present) return undefined;
      set({ history: push(history, next), selected: nextEmptySlot(next, selected) });
      if (isComplete(next)) set({ isPlayerSelectorVisible: false });
      return alertFor(next, rules);
    },
    removeAt(index) {
      change(removeAt(currentPicks(get()), index));
      set({ selected: index });
    },
    clear: () => change(clear(currentPicks(get()))),
    boostPlayer: (booster, playerId) => change(boostPlayer(currentPicks(get()), booster, playerId)),
    playWildcard: (wildcard) => change(playWildcard(currentPicks(get()), wildcard)),
    undo: () => changeHistory(undo),
    undoAll: () => changeHistory(undoAll),
    redo: () => changeHistory(redo),
    rewind: (before) =>
      set(({ savedPicks }) => ({
        history:
          before.savedPicks === savedPicks
            ? before.history
            : rebase(savedPicks, before.history, idsOf(before.savedPicks)),
      })),
    resume(unsaved, players) {
      const { name, sent = [] } = unsaved;
      if (name !== undefined && get().task.saved) return;
      const picks = currentPicks(get());
      const before = sent.find((team) => isSameTeam(picks, team)) ?? unsaved.before;
      const wanted = before ? mergeTeams(idsOf(picks), unsaved, before) : unsaved;
      const next = pickAgain(picks, wanted, players);
      if (!isSameTeam(next, picks)) change(next);
      set({ sent, ...(name !== undefined && { name }) });
    },
    discard: () =>
      set(({ savedPicks, task }) => ({ history: startHistory(savedPicks), name: savedNameOf(task), sent: [] })),
    refresh(next, players) {
      const { history, name, savedPicks: before, sent, task } = get();
      const savedPicks = savedPicksOf(next);
      const arrivedSave = sent.find((team) => isSameTeam(savedPicks, team));
      const latest = rebase(savedPicks, history, arrivedSave ?? idsOf(before), players);
      const isSavedNow = !isSameTeam(before, savedPicks) && isSameTeam(latest.present, savedPicks);
      set({
        task: next,
        rules: rulesOf(next),
        savedPicks,
        history: isSavedNow ? startHistory(savedPicks) : latest,
        name: name === savedNameOf(task) ? savedNameOf(next) : name,
      });
    },
  };
});
