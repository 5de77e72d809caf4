// The substitutions of a changed team: which player replaces which, how many are left of the week, and what they cost.
import type { Season } from '../../models/season';
import { areSubstitutionsCounted, freeSubstitutions } from '../../shared/substitutions';
import type { Picks } from './picks';

/** The team as the back end has it, and the rules for changing it. */
export interface SubstitutionRules {
  type: 'team' | 'lineup';
  season: Pick<
    Season,
    | 'isLocked'
    | 'isFirstGameweek'
    | 'substitutionCostEnabled'
    | 'maxFreeSubstitutions'
    | 'substitutionCost'
    | 'substitutionsPerGameweek'
  >;
  /** Absent for a new team. */
  saved?: {
    /** By place; null for an empty one. */
    playerIds: readonly (string | null)[];
    substitutionsCount: number;
  };
}

interface PendingSubstitution {
  playerInId: string;
  playerOutId: string;
  /** Costs no points. */
  isFree: boolean;
}

const areCounted = ({ type, season, saved }: SubstitutionRules) =>
  saved !== undefined && areSubstitutionsCounted(type, season);

const madeBefore = ({ saved }: SubstitutionRules) => Math.max(0, saved?.substitutionsCount ?? 0);

const freeLimit = ({ season }: SubstitutionRules, { wildcard }: Picks) => freeSubstitutions(season, wildcard?.value);

/**
 * Each new player with the one whom he replaces. Players who only changed places are skipped: if A has moved from the first place
 * to B's, and C is now in the first, C replaces B.
 */
export function substitutionsOf(picks: Picks, rules: SubstitutionRules): PendingSubstitution[] {
  if (!areCounted(rules)) return [];
  const before = rules.saved?.playerIds ?? [];
  const now = picks.slots.map(({ player }) => player?.id ?? null);
  const free = freeLimit(rules, picks) - madeBefore(rules);
  const swaps = now.flatMap((playerInId, place) => {
    if (playerInId === null || before.includes(playerInId)) return [];
    let playerOutId = before[place] ?? null;
    while (playerOutId !== null && now.includes(playerOutId)) playerOutId = before[now.indexOf(playerOutId)] ?? null;
    return playerOutId === null ? [] : [{ playerInId, playerOutId }];
  });
  return swaps.map((swap, index) => ({ ...swap, isFree: index < free }));
}

interface SubstitutionCount {
  made: number;
  /** Infinite if substitutions aren't counted. */
  allowed: number;
  left: number;
  /** Points that the team loses for them. */
  cost: number;
}

export function countSubstitutions(picks: Picks, rules: SubstitutionRules): SubstitutionCount {
  if (!areCounted(rules)) {
    return { made: 0, allowed: Number.POSITIVE_INFINITY, left: Number.POSITIVE_INFINITY, cost: 0 };
  }
  const { season } = rules;
  const made = madeBefore(rules) + substitutionsOf(picks, rules).length;
  const allowed = picks.wildcard?.value ?? season.substitutionsPerGameweek;
  const costly = season.substitutionCostEnabled ? Math.max(0, made - freeLimit(rules, picks)) : 0;
  return { made, allowed, left: allowed - made, cost: costly * season.substitutionCost };
}

/** How many substitutions would be left without the wildcard. Below 0, it can't be taken back. */
export const substitutionsLeftWithoutWildcard = (picks: Picks, rules: SubstitutionRules) =>
  countSubstitutions({ ...picks, wildcard: null }, rules).left;

/** With no substitutions left, players of the saved team can still be added back, and new ones removed. */
export const canAdd = (picks: Picks, rules: SubstitutionRules, playerId: string) =>
  countSubstitutions(picks, rules).left > 0 || Boolean(rules.saved?.playerIds.includes(playerId));
export const canRemove = (picks: Picks, rules: SubstitutionRules, playerId: string) =>
  countSubstitutions(picks, rules).left > 0 || !rules.saved?.playerIds.includes(playerId);
