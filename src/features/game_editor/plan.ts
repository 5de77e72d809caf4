// `planOf` derives the game from the draft and the current data: a race may have started since, or others may have entered.
import type { GameValues } from '../../data/operations/game-save-operations';
import { isInProgress, isUpcoming } from '../../shared/game-period-status';
import { areRulesSettled } from '../../shared/games';
import { nameFault } from '../../shared/names';
import {
  draftOf,
  type EditedGame,
  type GameDraft,
  type GameType,
  isLocked,
  MIN_LEAGUE_PERIODS,
  type Period,
  type StepId,
} from './draft';

const MIN_ROSTERS_LIMIT = 3;
const MAX_ROSTERS_IN_LIVE_SLATE = 10;

/** The data that a plan depends on, besides the draft. */
export interface PlanContext {
  /** All game periods of the season, in order. */
  periods: readonly Period[];
  /** The days for which a contest can be made now. */
  slates: readonly Period[];
  /** Undefined for a new game. */
  game?: EditedGame;
}

export type GamePlan = ReturnType<typeof planOf>;

export function planOf(userDraft: GameDraft, { periods, slates, game }: PlanContext) {
  const areRulesLocked = game !== undefined && isLocked(game);
  const draft = areRulesLocked ? withRulesOf(game, userDraft) : userDraft;
  const { step, visited, sending, luck, ...choices } = draft;
  const isContest = draft.type === 'contest';
  const openPeriods = periods.filter(isUpcoming);
  const isPeriodKept = game !== undefined && hasSamePeriods(draft, draftOf(game));
  const slate = isContest ? slateOf(draft, slates, isPeriodKept ? game : undefined) : undefined;
  const playedFor = isContest ? (slate?.id ?? '') : 'team';
  return {
    ...choices,
    ...limitsOf(draft, slate, game, isPeriodKept),
    /** How many teams the creator has in the game. A save doesn't take them out. */
    ownEntriesCount: game?.userEntriesCount ?? 0,
    isEntriesLimitKept: draft.entriesLimit === game?.entriesLimit,
    format: isContest ? draft.format : 'fantasy',
    isNew: !game,
    isNameKept: draft.name === game?.name,
    areRulesSettled: game !== undefined && areRulesSettled(game),
    areRulesLocked,
    /** Whether an edited game keeps its game periods. These are then valid, even if they have begun. */
    isPeriodKept,
    /** The game periods that a league can still have. */
    openPeriods,
    canBeLeague: openPeriods.length >= MIN_LEAGUE_PERIODS,
    /** The chosen game periods of a league. */
    periods: leaguePeriods(draft, isPeriodKept ? periods : openPeriods),
    /** The chosen first period, if it has begun since. */
    begunPeriod: isPeriodKept || isContest || draft.isCustom ? undefined : begunPeriod(draft, periods),
    slate,
    playedFor,
    /** The teams that enter. The draft may have more: those chosen for another day or type of game, or above the limit. */
    rosters: draft.rosters.filter((roster) => roster.playedFor === playedFor).slice(0, draft.entriesLimit),
  };
}

/** For a game with locked rules: keeps only changes to its name, its visibility and, within the same mode, its total limit. */
export function withRulesOf(game: EditedGame, draft: GameDraft): GameDraft {
  const savedDraft = draftOf(game);
  const { step, visited, name, isPublic, isOneOnOne, rostersLimit } = draft;
  return {
    ...savedDraft,
    step,
    visited,
    name,
    isPublic,
    ...(isOneOnOne === savedDraft.isOneOnOne && { rostersLimit }),
  };
}

/** The step with a choice that came too late: the game has started since, or others have entered it. */
export function lateStep(draft: GameDraft, game: EditedGame): StepId | undefined {
  if (!isLocked(game)) return undefined;
  const savedDraft = draftOf(game);
  const isKept = (name: keyof GameDraft) => draft[name] === savedDraft[name];
  if (!isKept('type')) return 'type';
  if (!hasSamePeriods(draft, savedDraft)) return 'period';
  if (!(['isOneOnOne', 'entriesLimit', 'isLimited'] as const).every(isKept)) return 'structure';
  return draft.type === 'contest' && !isKept('format') ? 'format' : undefined;
}

/** The limits for all entries together. A contest on a live slate takes few, unless its limit on that slate was higher before. */
function limitsOf(
  { isOneOnOne, isLimited, rostersLimit }: GameDraft,
  slate: Period | undefined,
  game: EditedGame | undefined,
  isPeriodKept: boolean,
) {
  const rostersCount = game?.rostersCount ?? 0;
  const hadHigherLimit = isPeriodKept && (game?.rostersLimit ?? Infinity) > MAX_ROSTERS_IN_LIVE_SLATE;
  const isSlateLive = slate !== undefined && isInProgress(slate) && !hadHigherLimit;
  const maxRostersLimit = isSlateLive ? Math.max(MAX_ROSTERS_IN_LIVE_SLATE, rostersCount) : undefined;
  return {
    isSlateLive,
    isLimited: isLimited || isSlateLive,
    rostersLimit: isOneOnOne
      ? rostersLimit
      : Math.max(Math.min(rostersLimit, maxRostersLimit ?? Infinity), rostersCount),
    minRostersLimit: Math.max(MIN_ROSTERS_LIMIT, rostersCount),
    maxRostersLimit,
  };
}

const hasSamePeriods = (one: GameDraft, other: GameDraft) =>
  one.type === other.type &&
  (one.type === 'contest'
    ? one.slateId === other.slateId
    : one.isCustom === other.isCustom &&
      (one.isCustom
        ? [...one.periodIds].sort().join() === [...other.periodIds].sort().join()
        : one.fromId === other.fromId && one.toId === other.toId));

const slateOf = ({ slateId }: GameDraft, slates: readonly Period[], game: EditedGame | undefined) =>
  slates.find(({ id }) => id === slateId) ?? (slateId ? (game?.startGamePeriod ?? undefined) : undefined);

function leaguePeriods(
  { isCustom, periodIds, fromId, toId }: GameDraft,
  periods: readonly Period[],
): readonly Period[] {
  if (isCustom) return periods.filter(({ id }) => periodIds.includes(id));
  const first = periods.findIndex(({ id }) => id === fromId);
  const last = toId === undefined ? periods.length - 1 : periods.findIndex(({ id }) => id === toId);
  return periods.slice(Math.max(0, first), last + 1);
}

const begunPeriod = ({ fromId }: GameDraft, periods: readonly Period[]) =>
  periods.find((period) => period.id === fromId && !isUpcoming(period));

export type Missing =
  | 'leagueTooLate'
  | 'choosePeriods'
  | 'chooseSlate'
  | 'nameYourGame'
  | 'chooseEntry'
  | 'ownEntriesFirst'
  | NonNullable<ReturnType<typeof nameFault>>;

/** What a step still lacks. Undefined if it is complete. */
export function missingIn(plan: GamePlan, step: StepId): Missing | undefined {
  const isContest = plan.type === 'contest';
  switch (step) {
    case 'type':
      return isContest || plan.canBeLeague || plan.isPeriodKept ? undefined : 'leagueTooLate';
    case 'period':
      if (plan.isPeriodKept) return undefined;
      if (isContest) return plan.slate ? undefined : 'chooseSlate';
      return plan.periods.length < MIN_LEAGUE_PERIODS ? 'choosePeriods' : undefined;
    case 'structure':
      return plan.ownEntriesCount > plan.entriesLimit && !plan.isEntriesLimitKept ? 'ownEntriesFirst' : undefined;
    case 'settings':
      if (!plan.name.trim()) return 'nameYourGame';
      return plan.isNameKept ? undefined : nameFault(plan.name.trim());
    case 'entries':
      return plan.isNew && plan.isOneOnOne && !plan.rosters.length ? 'chooseEntry' : undefined;
    default:
      return undefined;
  }
}

/** The values to save. */
export function valuesOf(plan: GamePlan): GameValues & { type: GameType } {
  const { type, format, isOneOnOne, entriesLimit, isPublic } = plan;
  const rostersLimit = plan.isLimited ? plan.rostersLimit : null;
  const values = { type, format, isOneOnOne, entriesLimit, rostersLimit, isPublic, name: plan.name.trim() };
  return plan.isPeriodKept ? values : { ...values, ...periodValues(plan) };
}

function periodValues({ type, slate, periods, isCustom }: GamePlan): GameValues {
  const ids = type === 'contest' ? (slate ? [slate.id] : []) : periods.map(({ id }) => id);
  return {
    startGamePeriodId: ids[0] ?? null,
    endGamePeriodId: ids.at(-1) ?? null,
    gamePeriodIds: ids,
    hasCustomLength: type === 'league' && isCustom,
  };
}
