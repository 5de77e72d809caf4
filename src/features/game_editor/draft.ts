// The creator's choices for a game, and `reduce`, which changes them. `planOf` in `plan.ts` derives the game from them.
import type { EarlierAttempts } from '../../data/operations/game-save-operations';
import type { Game } from '../../models/game';
import type { GamePeriod } from '../../models/game-period';
import { isUpcoming } from '../../shared/game-period-status';
import { areRulesSettled } from '../../shared/games';

export const MIN_LEAGUE_PERIODS = 2;

const stepIds = ['type', 'format', 'period', 'structure', 'settings', 'entries'] as const;
export type StepId = (typeof stepIds)[number];
export type GameType = 'league' | 'contest';

/** A team or lineup that enters the new game at once. */
export interface ChosenRoster {
  slot: number;
  externalId: string;
  name: string;
  /** "team", or the id of a lineup's slate. */
  playedFor: string;
}

interface Choices {
  type: GameType;
  format: string;
  /** Single periods rather than a range. */
  isCustom: boolean;
  /** The ends of the range. By default the next and the last game period of the season. */
  fromId?: string;
  toId?: string;
  periodIds: readonly string[];
  slateId?: string;
  isOneOnOne: boolean;
  /** For each entrant. */
  entriesLimit: number;
  isLimited: boolean;
  /** For all entrants together, if `isLimited`. */
  rostersLimit: number;
  name: string;
  isPublic: boolean;
  /** The user's choice of built-in pictures for a new game. Undefined: `luck` chooses. */
  avatarId?: string;
  coverId?: string;
  rosters: readonly ChosenRoster[];
}

export interface GameDraft extends Choices {
  step: StepId;
  visited: readonly StepId[];
  /** Earlier attempts to create the game. One that wasn't answered may have succeeded. */
  sending?: EarlierAttempts;
  /** A random number from 0 to 1, which chooses the pictures of a new game. */
  luck: number;
}

const blankDraft: GameDraft = {
  step: 'type',
  visited: ['type'],
  luck: 0,
  type: 'league',
  format: 'fantasy',
  isCustom: false,
  periodIds: [],
  isOneOnOne: false,
  entriesLimit: 3,
  isLimited: false,
  rostersLimit: 15,
  name: '',
  isPublic: true,
  rosters: [],
};

const hasSameType = (value: unknown, blankValue: unknown) =>
  typeof value === typeof blankValue && Array.isArray(value) === Array.isArray(blankValue);

/** Whether a stored draft fits this version of the app: another one may have had other steps and choices. */
export function isDraft(stored: unknown): stored is GameDraft {
  const draft = { ...(stored as GameDraft | undefined) };
  return (
    stepIds.some((id) => id === draft.step) &&
    Object.entries(blankDraft).every(([name, blankValue]) => hasSameType(draft[name as keyof GameDraft], blankValue))
  );
}

/** A league for the rest of the season, or a contest if too few game periods are left. */
export const newDraft = (periods: readonly Period[], luck: number): GameDraft => ({
  ...blankDraft,
  luck,
  type: periods.filter(isUpcoming).length < MIN_LEAGUE_PERIODS ? 'contest' : 'league',
});

export type Change =
  | { do: 'open'; step: StepId }
  | { do: 'choose'; values: Partial<Choices> }
  | { do: 'setMode'; isOneOnOne: boolean; isSlateLive: boolean }
  | { do: 'togglePeriod'; id: string }
  | { do: 'toggleRoster'; roster: ChosenRoster }
  | { do: 'send'; sending: EarlierAttempts };

export function reduce(draft: GameDraft, change: Change): GameDraft {
  switch (change.do) {
    case 'open':
      return { ...draft, step: change.step, visited: [...new Set([...draft.visited, change.step])] };
    case 'choose':
      return { ...draft, ...change.values };
    case 'send':
      return { ...draft, sending: { ...change.sending, names: [...change.sending.names, draft.name.trim()] } };
    case 'setMode': {
      const { isOneOnOne, isSlateLive } = change;
      if (isOneOnOne) return { ...draft, isOneOnOne, entriesLimit: 1, isLimited: true, rostersLimit: 2 };
      const rostersLimit = draft.entriesLimit * (isSlateLive ? 3 : 5);
      return { ...draft, isOneOnOne, isLimited: false, rostersLimit };
    }
    case 'togglePeriod':
      return { ...draft, periodIds: without(draft.periodIds, change.id) ?? [...draft.periodIds, change.id] };
    case 'toggleRoster': {
      const { roster } = change;
      const chosenRosters = draft.rosters.filter(({ playedFor }) => playedFor === roster.playedFor);
      const isSame = ({ slot }: ChosenRoster) => slot === roster.slot;
      const rosters = chosenRosters.some(isSame)
        ? chosenRosters.filter((one) => !isSame(one))
        : [...chosenRosters, roster];
      return { ...draft, rosters: rosters.sort((a, b) => a.slot - b.slot) };
    }
  }
}

/** The list without the id. Undefined if the id isn't in it. */
const without = (ids: readonly string[], id: string) =>
  ids.includes(id) ? ids.filter((other) => other !== id) : undefined;

export type Period = Pick<
  GamePeriod,
  'id' | 'parentId' | 'name' | 'shortName' | 'state' | 'isCancelled' | 'startsAt' | 'fixtureCount' | 'countryId'
>;

export type EditedGame = Pick<
  Game,
  | 'id'
  | 'type'
  | 'format'
  | 'status'
  | 'name'
  | 'startGamePeriodId'
  | 'endGamePeriodId'
  | 'gamePeriodIds'
  | 'hasCustomLength'
  | 'isOneOnOne'
  | 'entriesLimit'
  | 'rostersLimit'
  | 'rostersCount'
  | 'isPublic'
> & { startGamePeriod?: Period | null; userEntriesCount: number };

/** Whether the rules can't be changed: the game has started, or has entries of other users. */
export const isLocked = (game: EditedGame) => areRulesSettled(game) || game.rostersCount > game.userEntriesCount;

/** The draft of an existing game, at the first step where anything can be changed. */
export function draftOf(game: EditedGame): GameDraft {
  const isContest = game.type === 'contest';
  const step = isLocked(game) ? 'settings' : 'type';
  const ids = { from: game.startGamePeriodId ?? undefined, to: game.endGamePeriodId ?? undefined };
  return {
    ...blankDraft,
    step,
    visited: [step],
    type: isContest ? 'contest' : 'league',
    format: game.format,
    isCustom: game.hasCustomLength,
    ...(isContest ? { slateId: ids.from } : game.hasCustomLength ? {} : { fromId: ids.from, toId: ids.to }),
    periodIds: game.hasCustomLength ? game.gamePeriodIds : [],
    isOneOnOne: game.isOneOnOne,
    entriesLimit: game.entriesLimit,
    isLimited: game.rostersLimit !== null,
    rostersLimit: game.rostersLimit ?? Math.max(blankDraft.rostersLimit, game.rostersCount),
    name: game.name,
    isPublic: game.isPublic,
  };
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

const choicesIn = ({ step, visited, sending, luck, ...choices }: GameDraft): Choices => choices;

/** Whether both drafts have the same choices, whatever their current step. */
export const isSameGame = (one: GameDraft, other: GameDraft) => isSame(choicesIn(one), choicesIn(other));

export interface EditedDraft {
  draft: GameDraft;
  /** The draft before anything was changed in it. */
  opening: GameDraft;
}

/** `setMode` sets these with the mode, so `rebaseDraft` takes them and the mode from the same draft. */
const limitFields: readonly string[] = ['entriesLimit', 'isLimited', 'rostersLimit'] satisfies (keyof Choices)[];

/** Applies the changes made here to the latest game, which another tab or phone may have changed meanwhile. */
export function rebaseDraft(edited: EditedDraft, opening: GameDraft): EditedDraft {
  if (isSameGame(edited.opening, opening)) return edited;
  const { step, visited, sending, luck, isOneOnOne } = edited.draft;
  const isModeChanged = isOneOnOne !== edited.opening.isOneOnOne;
  const isChanged = ([name, value]: [string, unknown]) =>
    isOneOnOne !== opening.isOneOnOne && limitFields.includes(name)
      ? isModeChanged
      : !isSame(value, edited.opening[name as keyof Choices]);
  const changes = Object.entries(choicesIn(edited.draft)).filter(isChanged);
  return { opening, draft: { ...opening, ...Object.fromEntries(changes), step, visited, sending, luck } };
}
