// A team while a user changes it: one immutable `Picks`, and pure functions that lead from one to the next. Each changes players
// and money together. All but `pickAgain` return the same object if nothing changes.
import type { Booster } from '../../models/booster';
import type { PitchPosition } from '../../models/pitch-position';
import {
  type BoostedPlayers,
  type ByMultiplier,
  boostersOn,
  isCheapEnough,
  type MultiplierKind,
} from '../../shared/boosters';
import type { ShownPlayer } from '../players';

export interface Slot {
  /** From 0, over the whole team. */
  index: number;
  /** From 1, within its position. */
  number: number;
  position: PitchPosition;
  player: ShownPlayer | null;
  /** What the player cost, if he was added in this edit. */
  charged?: number;
  /** The game period of the purchase. Kept if another player takes the place. */
  gamePeriodId: string;
}

/** A booster, and the player whose points it multiplies. */
interface Boost {
  boosterId: string | null;
  playerId: string;
}

/** A wildcard that is played, with the number of substitutions that it makes free. */
export type PlayedWildcard = Pick<Booster, 'uid' | 'value'>;

export interface Picks extends ByMultiplier<Boost | null> {
  slots: readonly Slot[];
  /** Money that is left, in hundredths. */
  remaining: number;
  wildcard: PlayedWildcard | null;
}

/** A boost for each kind that multiplies points. */
export const boostsBy = (boostOf: (kind: MultiplierKind) => Boost | null): ByMultiplier<Boost | null> => ({
  turbo: boostOf('turbo'),
  mega: boostOf('mega'),
});

export const boostedIn = ({ turbo, mega }: ByMultiplier<Boost | null>): BoostedPlayers => ({
  turboPlayerId: turbo?.playerId ?? null,
  megaPlayerId: mega?.playerId ?? null,
});

type SavedPick = Pick<Slot, 'gamePeriodId'> & { pitchPositionId: string; slot: number; player: ShownPlayer | null };

/** All places of a team, also the empty ones. A saved team may have more of them than its positions offer. */
export const slotsOf = (
  positions: readonly PitchPosition[],
  gamePeriodId: string,
  saved: readonly SavedPick[] = [],
): Slot[] =>
  positions
    .flatMap((position) => {
      const taken = saved.filter(({ pitchPositionId }) => pitchPositionId === position.id).map(({ slot }) => slot);
      return Array.from({ length: Math.max(position.quantity, ...taken) }, (_, place) => ({
        position,
        number: place + 1,
      }));
    })
    .map(({ position, number }, index) => {
      const pick = saved.find(({ pitchPositionId, slot }) => pitchPositionId === position.id && slot === number);
      return {
        index,
        number,
        position,
        player: pick?.player ?? null,
        gamePeriodId: pick?.gamePeriodId ?? gamePeriodId,
      };
    });

export const emptySlots = ({ slots }: Pick<Picks, 'slots'>) => slots.filter(({ player }) => !player);
export const isComplete = (picks: Picks) => !emptySlots(picks).length;
export const hasPicks = ({ slots }: Picks) => slots.some(({ player }) => player);
export const slotOf = ({ slots }: Picks, playerId: string | undefined) =>
  slots.find(({ player }) => player && player.id === playerId);

/** The id of the position that a place needs. Undefined if it takes any player. */
export const positionFor = (position: Pick<PitchPosition, 'id' | 'isFlex'> | undefined) =>
  position?.isFlex ? undefined : position?.id;

type Positioned = Pick<ShownPlayer, 'positionId'>;

export const isFreeFor = ({ player, position }: Slot, { positionId }: Positioned) =>
  !player && (position.isFlex || position.id === positionId);

/** The place that a player would get: the selected one if it takes him, else the first that does. */
export function placeFor(picks: Picks, player: Positioned, selected: number | null = null): Slot | undefined {
  const chosen = selected === null ? undefined : picks.slots[selected];
  return chosen && isFreeFor(chosen, player) ? chosen : picks.slots.find((slot) => isFreeFor(slot, player));
}

/** Whether the team has a place for a player, but not the money. */
export const isTooExpensive = (picks: Picks, player: ShownPlayer) =>
  player.price > picks.remaining && !slotOf(picks, player.id) && placeFor(picks, player) !== undefined;

const withSlot = (picks: Picks, slot: Slot, cost: number): Picks => ({
  ...picks,
  slots: picks.slots.with(slot.index, slot),
  remaining: picks.remaining - cost,
});

export function addPlayer(picks: Picks, player: ShownPlayer, selected?: number | null): Picks {
  const slot = slotOf(picks, player.id) ? undefined : placeFor(picks, player, selected);
  return slot ? withSlot(picks, { ...slot, player, charged: player.price }, player.price) : picks;
}

/** Skips players for whom there is no place. */
export const addPlayers = (picks: Picks, players: readonly ShownPlayer[]): Picks =>
  players.reduce((base, player) => addPlayer(base, player), picks);

/** Refunds what the player cost if he was added in this edit, else his current price. */
export function removeAt(picks: Picks, index: number): Picks {
  const slot = picks.slots[index];
  if (!slot?.player) return picks;
  const { player, charged = player.price, ...place } = slot;
  return {
    ...withSlot(picks, { ...place, player: null }, -charged),
    ...boostsBy((kind) => (picks[kind]?.playerId === player.id ? null : picks[kind])),
  };
}

export const clear = (picks: Picks): Picks => picks.slots.reduce((before, { index }) => removeAt(before, index), picks);

/** A team by its ids alone, without what may change meanwhile, such as prices. */
export interface PickedIds extends Omit<Picks, 'slots' | 'remaining'> {
  /** By place. */
  playerIds: readonly (string | null)[];
}

export const idsOf = ({ slots, turbo, mega, wildcard }: Picks): PickedIds => ({
  playerIds: slots.map(({ player }) => player?.id ?? null),
  turbo,
  mega,
  wildcard,
});

/**
 * Applies the changes that lead from `before` to `edited` to the team `latest`, whose other changes are kept. Where both have changed
 * the same, `edited` counts.
 */
export function mergeTeams(latest: PickedIds, edited: PickedIds, before: PickedIds): PickedIds {
  const { turbo, mega } = boostsBy((kind) =>
    edited[kind]?.playerId === before[kind]?.playerId ? latest[kind] : edited[kind],
  );
  return {
    playerIds: latest.playerIds.map((id, place) => {
      const chosen = edited.playerIds[place] ?? null;
      return chosen === (before.playerIds[place] ?? null) ? id : chosen;
    }),
    turbo: turbo?.playerId === mega?.playerId ? null : turbo, // no player has both, and a save asks for a missing turbo player
    mega,
    wildcard: edited.wildcard?.uid === before.wildcard?.uid ? latest.wildcard : edited.wildcard,
  };
}

/** Picks a team again, at current prices. Adds only players who are in `players` and find a place. */
export function pickAgain(picks: Picks, team: PickedIds, players: readonly ShownPlayer[]): Picks {
  const isKept = ({ index, player }: Slot) => player?.id === team.playerIds[index];
  const kept = picks.slots.reduce((before, slot) => (isKept(slot) ? before : removeAt(before, slot.index)), picks);
  const next = team.playerIds.reduce((before, id, index) => {
    const player = players.find((one) => one.id === id);
    return player ? addPlayer(before, player, index) : before;
  }, kept);
  const boosts = boostsBy((kind) => (slotOf(next, team[kind]?.playerId) ? team[kind] : null));
  return { ...next, ...boosts, wildcard: team.wildcard };
}

/** The index of the next empty place after the selected one, else of the first; null if no other is empty. */
export function nextEmptySlot(picks: Picks, selected: number | null): number | null {
  const empty = emptySlots(picks).map(({ index }) => index);
  return empty.find((index) => index > (selected ?? -1)) ?? empty.find((index) => index !== selected) ?? null;
}

/** The remaining budget per empty place. */
export function averageBudget(picks: Picks): number {
  const places = emptySlots(picks).length;
  return places ? Math.trunc(picks.remaining / places) : 0;
}

/** A booster that multiplies a player's points. */
export interface Multiplier {
  uid: string;
  type: MultiplierKind;
}

type BoosterRule = Pick<Multiplier, 'type'> & Pick<Booster, 'threshold' | 'disallowedPitchPositions'>;

/** The first place that a booster allows. Undefined if such a place has a player: then there is one to boost. */
export function placeToFillForBooster({ slots }: Picks, { disallowedPitchPositions }: BoosterRule): Slot | undefined {
  const places = slots.filter(({ position }) => !disallowedPitchPositions.includes(position.id));
  return places.some(({ player }) => player) ? undefined : places[0];
}

/** A player can't have two boosters at once. */
export function isEligibleForBooster(picks: Picks, rule: BoosterRule, { player, position }: Slot): boolean {
  if (!player || !isCheapEnough(rule, player)) return false;
  const others = boostersOn(player.id, boostedIn(picks)).filter((kind) => kind !== rule.type);
  return !rule.disallowedPitchPositions.includes(position.id) && !others.length;
}

/** Takes the booster back if the player already has it. The turbo booster can only be moved. */
export function boostPlayer(picks: Picks, { uid, type }: Multiplier, playerId: string): Picks {
  if (picks[type]?.playerId !== playerId) return { ...picks, [type]: { boosterId: uid, playerId } };
  return type === 'turbo' ? picks : { ...picks, [type]: null };
}

/** With null, the wildcard is taken back. */
export const playWildcard = (picks: Picks, wildcard: PlayedWildcard | null): Picks =>
  picks.wildcard?.uid === wildcard?.uid
    ? picks
    : { ...picks, wildcard: wildcard && { uid: wildcard.uid, value: wildcard.value } };

const comparisonKey = (picks: Picks | PickedIds) => {
  const { playerIds, wildcard } = 'slots' in picks ? idsOf(picks) : picks;
  return JSON.stringify([playerIds, boostedIn(picks), wildcard?.uid]);
};

/** Whether a save would change nothing. */
export const isSameTeam = (one: Picks | PickedIds, other: Picks | PickedIds) =>
  comparisonKey(one) === comparisonKey(other);
