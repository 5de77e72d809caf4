// Turns a saved team into picks, and picks into the draft that a save sends.
import type { Roster } from '../../data/reads';
import type { PitchPosition } from '../../models/pitch-position';
import type { Season } from '../../models/season';
import { rosterName } from '../../shared/rosters';
import { playerOf } from '../pitch';
import { boostedIn, type Picks, slotsOf } from './picks';
import type { SubstitutionRules } from './substitutions';

/** Which team of which game period is being picked, with its season and positions. */
export interface PickerTask {
  type: 'team' | 'lineup';
  /** The number of the user's team, from 1. */
  slot: number;
  gamePeriodId: string;
  season: Season;
  /** In the order in which they are filled, flexible ones included. */
  positions: readonly PitchPosition[];
  /** Absent for a new team. */
  saved?: Roster;
  /** What a new team is called until its user names it. */
  defaultName: string;
}

/** For reads and operations of the task's season. */
export const scopeOf = ({ season }: Pick<PickerTask, 'season'>) => ({
  competitionUuid: season.competitionUuid,
  seasonUuid: season.uuid,
});

/** Tasks about the same team have the same key. */
export const keyOf = ({ season, type, slot, gamePeriodId }: Omit<PickerTask, 'positions' | 'defaultName'>) =>
  [season.competitionUuid, season.uuid, type, slot, gamePeriodId].join();

/** The task that a picker goes on with: `next`, unless that lacks the saved team because the cache has lost it. */
export const newestOf = (last: PickerTask | undefined, next: PickerTask | undefined) =>
  next && (next.saved || !last?.saved) ? next : last;

/** The cache has -1 for an amount that the back end didn't send. */
const knownAmount = (money: number | undefined) => (money === undefined || money === -1 ? undefined : money);

/** In hundredths, for a season without a budget. */
const DEFAULT_BUDGET = 10_000;

/** The budget of a new team. */
export const seasonBudget = ({ type, season }: Pick<PickerTask, 'type' | 'season'>) =>
  (type === 'lineup' ? season.budgetForLineups : season.budgetForTeams) || DEFAULT_BUDGET;

export const initialBudget = (task: PickerTask) => knownAmount(task.saved?.budget) ?? seasonBudget(task);

const savedSlotsOf = ({ positions, gamePeriodId, saved }: PickerTask) =>
  slotsOf(
    positions,
    gamePeriodId,
    saved?.pickedPlayers.map((pick) => ({ ...pick, player: playerOf(pick) })),
  );

export function savedPicksOf(task: PickerTask): Picks {
  const { season, saved } = task;
  const boost = (playerId: string | null | undefined, boosterId: string | null | undefined) =>
    playerId ? { playerId, boosterId: boosterId ?? null } : null;
  const wildcardValue = saved?.wildcardBooster?.value ?? season.substitutionsPerGameweekWithWildcard;
  const slots = savedSlotsOf(task);
  const worth = slots.reduce((sum, { player }) => sum + (player?.price ?? 0), 0);
  return {
    slots,
    remaining: knownAmount(saved?.remainingBudget) ?? initialBudget(task) - worth,
    turbo: boost(saved?.turboPlayerId, saved?.turboBooster?.uid),
    mega: boost(saved?.megaPlayerId, saved?.megaBoosterId),
    wildcard: saved?.wildcardBoosterId ? { uid: saved.wildcardBoosterId, value: wildcardValue } : null,
  };
}

export const rulesOf = (task: PickerTask): SubstitutionRules => ({
  type: task.type,
  season: task.season,
  saved: task.saved && {
    playerIds: savedSlotsOf(task).map(({ player }) => player?.id ?? null),
    substitutionsCount: task.saved.substitutionsCount,
  },
});

export const savedNameOf = ({ saved, defaultName }: PickerTask) => (saved && rosterName(saved)) || defaultName;

/** What all players of a team cost today. */
export const teamValueOf = ({ slots }: Picks) => slots.reduce((sum, { player }) => sum + (player?.price ?? 0), 0);

export function draftOf({ type, slot, gamePeriodId, saved }: PickerTask, picks: Picks, name: string) {
  const { mega, wildcard, remaining } = picks;
  const teamValue = teamValueOf(picks);
  return {
    id: saved?.id,
    externalId: saved?.externalId,
    type,
    slot,
    gamePeriodId,
    name,
    userId: saved?.userId,
    userExternalId: saved?.userExternalId,
    ...boostedIn(picks),
    megaBoosterId: mega?.boosterId ?? null,
    wildcardBoosterId: wildcard?.uid ?? null,
    teamValue,
    budget: teamValue + remaining,
    remainingBudget: remaining,
    pickedPlayers: picks.slots.flatMap(({ player, position, number, gamePeriodId }) =>
      player
        ? {
            playerId: player.id,
            teamId: player.teamId,
            pitchPositionId: position.id,
            gamePeriodId,
            slot: number,
            price: player.price,
          }
        : [],
    ),
  };
}
