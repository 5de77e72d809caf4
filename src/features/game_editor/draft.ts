// What the creator of a game has chosen: `reduce` keeps it. `planOf` in `plan.ts` tells what it makes. Nothing here needs a screen.
import type { Sending } from '../../data/operations/game-save-operations';
import type { Game } from '../../models/game';
import type { GamePeriod } from '../../models/game-period';
import { isUpcoming } from '../../shared/game-period-status';
import { areRulesSettled } from '../../shared/games';

/** How many game periods a league lasts at least. */
export const SHORTEST_LEAGUE = 2;

const stepIds = ['type', 'format', 'period', 'structure', 'settings', 'entries'] as const;
export type StepId = (typeof stepIds)[number];
export type GameType = 'league' | 'contest';

/** A team or lineup that enters the new game at once. */
export interface ChosenRoster {
  slot: number;
  externalId: string;
  name: string;
  /** "team", or the slate that a lineup is for. */
  playedFor: string;
}

interface Choices {
  type: GameType;
  format: string;
  /** Single periods rather than a range. */
  isCustom: boolean;
  /** The ends of the range. Without them it goes as far as the season does. */
  fromId?: string;
  toId?: string;
  periodIds: readonly string[];
  slateId?: string;
  isOneOnOne: boolean;
  /** For each entrant. */
  entriesLimit: number;
  isLimited: boolean;
  /** For all of them, where it is limited. */
  rostersLimit: number;
  name: string;
  isPublic: boolean;
  /** Prepared pictures for a new game, where luck hasn't chosen well. */
  avatarId?: string;
  coverId?: string;
  rosters: readonly ChosenRoster[];
}

export interface GameDraft extends Choices {
  step: StepId;
  visited: readonly StepId[];
  /** What has been sent of a new game. Where nobody has answered, it may be there already. */
  sending?: Sending;
  /** Between 0 and 1: which of the prepared pictures a new game has. */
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

const isLike = (value: unknown, part: unknown) =>
  typeof value === typeof part && Array.isArray(value) === Array.isArray(part);

/** Whether it has what every draft has. Another release may have kept it, with other steps and choices. */
export function isDraft(kept: unknown): kept is GameDraft {
  const draft = { ...(kept as GameDraft | undefined) };
  return (
    stepIds.some((id) => id === draft.step) &&
    Object.entries(blankDraft).every(([name, part]) => isLike(draft[name as keyof GameDraft], part))
  );
}

/** A league through the rest of the season, as long as one is left. */
export const newDraft = (periods: readonly Period[], luck: number): GameDraft => ({
  ...blankDraft,
  luck,
  type: periods.filter(isUpcoming).length < SHORTEST_LEAGUE ? 'contest' : 'league',
});

export type Change =
  | { do: 'open'; step: StepId }
  | { do: 'choose'; values: Partial<Choices> }
  | { do: 'setMode'; isOneOnOne: boolean; isSlateLive: boolean }
  | { do: 'togglePeriod'; id: string }
  | { do: 'toggleRoster'; roster: ChosenRoster }
  | { do: 'send'; sending: Sending };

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
      const others = draft.rosters.filter(({ playedFor }) => playedFor === roster.playedFor);
      const isSame = ({ slot }: ChosenRoster) => slot === roster.slot;
      const rosters = others.some(isSame) ? others.filter((one) => !isSame(one)) : [...others, roster];
      return { ...draft, rosters: rosters.sort((a, b) => a.slot - b.slot) };
    }
  }
}

/** Nothing when it isn't among them. */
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

/** Once others are in, or the race is on, what they have entered stays what it is. */
export const isLocked = (game: EditedGame) => areRulesSettled(game) || game.rostersCount > game.userEntriesCount;

/** The draft with which somebody begins to change a game, at the first step where anything can be changed. */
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

/** Whether nothing has been chosen otherwise, wherever its user is in it. */
export const isSameGame = (one: GameDraft, other: GameDraft) => isSame(choicesIn(one), choicesIn(other));

export interface BegunDraft {
  draft: GameDraft;
  /** The draft before anything was changed in it. */
  opening: GameDraft;
}

/** A mode brings its own: many play by other ones than two. */
const limits: readonly string[] = ['entriesLimit', 'isLimited', 'rostersLimit'] satisfies (keyof Choices)[];

/** Begins from what the game has become meanwhile, in another tab or on another phone. Only what was changed here stays. */
export function rebaseDraft(begun: BegunDraft, opening: GameDraft): BegunDraft {
  if (isSameGame(begun.opening, opening)) return begun;
  const { step, visited, sending, luck, isOneOnOne } = begun.draft;
  const isModeChanged = isOneOnOne !== begun.opening.isOneOnOne;
  const isChanged = ([name, value]: [string, unknown]) =>
    isOneOnOne !== opening.isOneOnOne && limits.includes(name)
      ? isModeChanged
      : !isSame(value, begun.opening[name as keyof Choices]);
  const changes = Object.entries(choicesIn(begun.draft)).filter(isChanged);
  return { opening, draft: { ...opening, ...Object.fromEntries(changes), step, visited, sending, luck } };
}
