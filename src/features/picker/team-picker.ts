// The state of one team picker: the team being picked with its undo and redo, the place that is selected, and what is under way.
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
import { openingName, openingPicks, type PickerTask, rulesOf } from './saved-team';
import { countSubstitutions, type SubstitutionRules } from './substitutions';

/** What a change has led to that the user should hear of. The change stays all the same. */
export type PickerAlert = 'budget-exceeded' | 'substitutions-exceeded';

export interface UnsavedRoster extends PickedIds {
  /** The team of which it was made. */
  before?: PickedIds;
  /** Of a new team. */
  name?: string;
  /** What was sent of it and not answered. */
  sent?: readonly PickedIds[];
}

export interface TeamPickerController {
  task: PickerTask;
  rules: SubstitutionRules;
  /** The team as it is saved. */
  opening: Picks;
  /** The team as it was sent, each time that nobody has answered. Any of them may be saved all the same. */
  sent: readonly PickedIds[];
  history: History<Picks>;
  /** The index of the place that the next player is meant for. */
  selected: number | null;
  /** Stands outside undo. */
  name: string;
  isPlayerSelectorVisible: boolean;
  /** A save or an autofill is under way. */
  isSaving: boolean;
  /** A save is on its way, its user is hearing what has become of it, or picks are coming back after a reload: the deadline waits. */
  isUnsettled: boolean;
  /** The game period has begun: nothing can be saved any more. */
  isOver: boolean;
  /** When it begins, as far as that is known. */
  deadline: number | undefined;

  selectSlot: (index: number | null) => void;
  addPlayers: (players: readonly ShownPlayer[]) => PickerAlert | undefined;
  removeAt: (index: number) => void;
  clear: () => void;
  boostPlayer: (booster: Multiplier, playerId: string) => void;
  /** Without one, the wildcard is taken back. */
  playWildcard: (wildcard: PlayedWildcard | null) => void;
  undo: () => void;
  undoAll: () => void;
  redo: () => void;
  /** Takes back what was done since then, as if it had never been. */
  rewind: (before: Pick<TeamPickerController, 'history' | 'opening'>) => void;
  /** Goes on with picks that were not saved when the page went. Those of a new team are over once its place is taken, as by a copy. */
  resume: (unsaved: UnsavedRoster, players: readonly ShownPlayer[]) => void;
  /** Gives up what isn't saved. */
  discard: () => void;
  /** What is now known of the team and the season, and of `players` who may have come in this edit. Unsaved changes stay. */
  refresh: (task: PickerTask, players?: readonly ShownPlayer[]) => void;
}

export const currentPicks = ({ history }: TeamPickerController) => history.present;

/** Who came in this edit at any of its steps, with what was paid. A team that was just saved still has it in its only one. */
export function boughtIn({ past, present, future }: History<Picks>) {
  const steps = [...past, present, ...future];
  return steps.flatMap(({ slots }) =>
    slots.flatMap(({ player, charged }) =>
      player && charged !== undefined && steps.length > 1 ? { id: player.id, charged } : [],
    ),
  );
}

/** Whether what isn't saved has a team under it that this picker has never seen: somebody should look at it. */
export const isOnOtherTeam = (state: TeamPickerController, opening: Picks) =>
  ![opening, ...state.sent, currentPicks(state)].some((known) => isSameTeam(state.opening, known));

/** The same, but for the turbo booster that the back end takes from who has become too dear: of that, users are told by itself. */
export function isChangedElsewhere(state: TeamPickerController, opening: Picks): boolean {
  const isDemoted = opening.turbo?.playerId === state.task.saved?.demotedTurboPlayerId;
  return isOnOtherTeam(state, isDemoted ? { ...opening, turbo: state.opening.turbo } : opening);
}

/** Whether something would be lost with the page. A new team's name is saved with its players. */
export const isChanged = ({ history, opening, name, task }: TeamPickerController) =>
  !isSameTeam(history.present, opening) || (!task.saved && name !== openingName(task));

/** Whether the back end has the team as it was sent and still is here, though nobody has answered. */
export const isArrived = (state: TeamPickerController) =>
  !isChanged(state) && state.sent.some((team) => isSameTeam(state.opening, team));

/** Only a complete team is saved, and only one that isn't is filled by the back end. */
export const isBeingSaved = (state: TeamPickerController) => state.isSaving && isComplete(currentPicks(state));

function alertFor(picks: Picks, rules: SubstitutionRules): PickerAlert | undefined {
  if (picks.remaining < 0) return 'budget-exceeded';
  return countSubstitutions(picks, rules).left < 0 ? 'substitutions-exceeded' : undefined;
}

/**
 * The same steps from the team as it is saved now, at the prices of today: prices move while somebody picks, and another device may
 * have changed the team. They were made of the team `before`.
 */
function rebase(
  opening: Picks,
  { past, present, future }: History<Picks>,
  before: PickedIds,
  latest: readonly ShownPlayer[] = [],
) {
  const states = [opening, present, ...past, ...future];
  const players = [...latest, ...states.flatMap(({ slots }) => slots.flatMap(({ player }) => player ?? []))];
  const again = (picks: Picks) => pickAgain(opening, mergeTeams(idsOf(opening), idsOf(picks), before), players);
  return { past: past.map(again), present: again(present), future: future.map(again) };
}

export const teamPicker = screenStateFrom<TeamPickerController, PickerTask>((task) => (set, get) => {
  const opening = openingPicks(task);
  const go = (step: (history: History<Picks>) => History<Picks>) => set(({ history }) => ({ history: step(history) }));
  const change = (next: Picks) => go((history) => push(history, next));
  return {
    task,
    rules: rulesOf(task),
    opening,
    history: startHistory(opening),
    selected: null,
    name: openingName(task),
    isPlayerSelectorVisible: false,
    sent: [],
    isSaving: false,
    isUnsettled: false,
    isOver: false,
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
    undo: () => go(undo),
    undoAll: () => go(undoAll),
    redo: () => go(redo),
    rewind: (before) =>
      set(({ opening }) => ({
        history: before.opening === opening ? before.history : rebase(opening, before.history, idsOf(before.opening)),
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
    discard: () => set(({ opening, task }) => ({ history: startHistory(opening), name: openingName(task), sent: [] })),
    refresh(next, players) {
      const { history, name, opening: before, sent, task } = get();
      const opening = openingPicks(next);
      const own = sent.find((team) => isSameTeam(opening, team));
      const latest = rebase(opening, history, own ?? idsOf(before), players);
      const isDone = !isSameTeam(before, opening) && isSameTeam(latest.present, opening);
      set({
        task: next,
        rules: rulesOf(next),
        opening,
        history: isDone ? startHistory(opening) : latest,
        name: name === openingName(task) ? openingName(next) : name,
      });
    },
  };
});
