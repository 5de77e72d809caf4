// What replacing a player in several teams means for each of them: an immutable `QuickSwapModel`, and pure functions that read it.
import type { Roster } from '../../data/reads';
import type { Season } from '../../models/season';
import { type BoostedPlayers, type ByMultiplier, boostersOn, isCheapEnough } from '../../shared/boosters';
import { areSubstitutionsCounted, freeSubstitutions } from '../../shared/substitutions';
import type { ShownPlayer } from '../players';

/** The player to replace, and his replacement. */
export type SwapPlayers = readonly [out: ShownPlayer | null, into: ShownPlayer | null];

export interface QuickSwapModel {
  season: Pick<
    Season,
    | 'isLocked'
    | 'isFirstGameweek'
    | 'substitutionCostEnabled'
    | 'maxFreeSubstitutions'
    | 'substitutionsPerGameweekWithWildcard'
  >;
  /** All of the user's teams in the game period. */
  teams: readonly Roster[];
  players: SwapPlayers;
}

/** In display order. */
const conflictTypes = [
  'pitchPosition',
  'budget',
  'turboBooster',
  'megaBooster',
  'substitutionPenalty',
  'substitutionLimit',
  'hasPlayer',
] as const;

export interface QuickSwapConflict {
  /** A warning shows what the swap will do; an error excludes the teams from it. */
  level: 'error' | 'warning';
  type: (typeof conflictTypes)[number];
  /** The slots of the teams that it concerns. */
  slots: readonly number[];
}

type Finding = Pick<QuickSwapConflict, 'level' | 'type'>;

/** The cache has this for a number that the back end didn't send. Then only the save can show whether it is enough. */
const UNKNOWN = -1;

export const hasPlayer = ({ pickedPlayers }: Pick<Roster, 'pickedPlayers'>, player: { id: string }) =>
  pickedPlayers.some(({ playerId }) => playerId === player.id);

/** The teams that have the player to replace. */
export const affectedTeams = ({ teams, players: [out] }: QuickSwapModel) =>
  out ? teams.filter((team) => hasPlayer(team, out)) : [];

function substitutionFindings(team: Roster, season: QuickSwapModel['season']): Finding[] {
  if (!areSubstitutionsCounted(team.type, season)) return [];
  if (team.weeklySubstitutionsRemaining === 0) return [{ level: 'error', type: 'substitutionLimit' }];
  const wildcard = team.wildcardBooster?.value ?? season.substitutionsPerGameweekWithWildcard;
  const freeCount = freeSubstitutions(season, team.wildcardBoosterId ? wildcard : undefined);
  return team.substitutionsCount >= freeCount ? [{ level: 'warning', type: 'substitutionPenalty' }] : [];
}

function findingsFor(team: Roster, out: ShownPlayer, into: ShownPlayer, season: QuickSwapModel['season']): Finding[] {
  if (out.positionId !== into.positionId) return [{ level: 'error', type: 'pitchPosition' }];
  if (hasPlayer(team, into)) return [{ level: 'error', type: 'hasPlayer' }];
  const { remainingBudget, turboBooster, megaBooster } = team;
  const isTooExpensive = remainingBudget !== UNKNOWN && remainingBudget + out.price - into.price < 0;
  const boosterFinding = (type: Finding['type'], booster: Roster['megaBooster']): Finding[] =>
    booster ? [{ level: isCheapEnough(booster, into) ? 'warning' : 'error', type }] : [];
  const boosters: ByMultiplier<Finding[]> = {
    turbo: boosterFinding('turboBooster', turboBooster),
    mega: boosterFinding('megaBooster', megaBooster),
  };
  return [
    ...(isTooExpensive ? [{ level: 'error', type: 'budget' } as const] : []),
    ...boostersOn(out.id, team).flatMap((kind) => boosters[kind]),
    ...substitutionFindings(team, season),
  ];
}

/** The errors and warnings of a swap: one of each kind, with all teams that it concerns. */
export function computeQuickSwapConflicts(model: QuickSwapModel): QuickSwapConflict[] {
  const [out, into] = model.players;
  if (!out || !into) return [];
  const findings = affectedTeams(model).flatMap((team) =>
    findingsFor(team, out, into, model.season).map((finding) => ({ ...finding, slot: team.slot })),
  );
  const levels = ['error', 'warning'] as const;
  const kinds = conflictTypes.flatMap((type) => levels.map((level) => ({ level, type })));
  return kinds.flatMap((kind) => {
    const slots = findings
      .filter(({ level, type }) => level === kind.level && type === kind.type)
      .map(({ slot }) => slot);
    return slots.length ? [{ ...kind, slots }] : [];
  });
}

/** The slots of the teams that no error excludes. */
export function swappableSlots(model: QuickSwapModel): number[] {
  const errors = computeQuickSwapConflicts(model).filter(({ level }) => level === 'error');
  const excluded = errors.flatMap(({ slots }) => slots);
  return affectedTeams(model)
    .map(({ slot }) => slot)
    .filter((slot) => !excluded.includes(slot));
}

/** What the user sees: no warnings for teams that are excluded. */
export function shownConflicts(model: QuickSwapModel): QuickSwapConflict[] {
  const swappable = swappableSlots(model);
  return computeQuickSwapConflicts(model).flatMap((conflict) => {
    if (conflict.level === 'error') return conflict;
    const slots = conflict.slots.filter((slot) => swappable.includes(slot));
    return slots.length ? { ...conflict, slots } : [];
  });
}

export const canSwap = (model: QuickSwapModel) =>
  model.players.every((player) => player !== null) && swappableSlots(model).length > 0;

/** Whether a player has the same position as the one already chosen, if there is one. */
export const hasPositionOfSwap = ([out, into]: SwapPlayers, { positionId }: Pick<ShownPlayer, 'positionId'>) =>
  [undefined, positionId].includes((out ?? into)?.positionId);

export type QuickSwapPlayersListContentType = 'ownPlayers' | 'availablePlayers';

/** Whether a list offers a player. A replacement can't cost more than the player whom he replaces. */
export function isCandidate(
  list: QuickSwapPlayersListContentType,
  { teams, players: [out, into] }: Pick<QuickSwapModel, 'teams' | 'players'>,
  player: Pick<ShownPlayer, 'id' | 'price'>,
): boolean {
  if (list === 'ownPlayers')
    return (
      teams.some((team) => hasPlayer(team, player)) && (!into || (player.id !== into.id && player.price >= into.price))
    );
  return (
    !teams.every((team) => hasPlayer(team, player)) && (!out || (player.id !== out.id && player.price <= out.price))
  );
}

/** The team after the swap. The replacement gets the player's place and boosters. */
export function swappedRoster(team: Roster, out: ShownPlayer, into: ShownPlayer): Roster {
  const plus = (money: number, change: number) => (money === UNKNOWN ? UNKNOWN : money + change);
  const swapId = (playerId: string | null) => (playerId === out.id ? into.id : playerId);
  const { id: playerId, teamId, price } = into;
  const boosted: BoostedPlayers = {
    turboPlayerId: swapId(team.turboPlayerId),
    megaPlayerId: swapId(team.megaPlayerId),
  };
  return {
    ...team,
    ...boosted,
    teamValue: plus(team.teamValue, into.price - out.price),
    remainingBudget: plus(team.remainingBudget, out.price - into.price),
    pickedPlayers: team.pickedPlayers.map((pick) =>
      pick.playerId === out.id ? { ...pick, playerId, teamId, price, gamePeriodId: team.gamePeriodId } : pick,
    ),
  };
}
