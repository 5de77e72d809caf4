// The places of a saved team, for `RosterPitch`.
import type { ShownPick } from '../../foundation/season/shown-roster';
import type { PitchSlot } from './picked-player-slot';

type SlotPlayer = NonNullable<PitchSlot['player']>;

/** For a player whom the cache doesn't have. He can be kept, or removed for the price that the team has for him. */
const placeholderFor = (pick: ShownPick): SlotPlayer => ({
  id: pick.playerId,
  positionId: pick.pitchPositionId,
  pitchPosition: pick.pitchPosition,
  teamId: pick.teamId,
  team: null,
  price: pick.price,
  prices: [],
  streaks: pick.streaks,
  isBlank: true,
  shortName: '',
  firstName: '',
  lastName: null,
  slotImageUrl: null,
  listImageUrl: null,
  pickedPercentage: 0,
  probabilityPriceWillChange: 0,
  seasonScore: 0,
  scorePerGroupingEntity: 0,
});

/** A lineup's player has the price of its day. */
export function playerOf(pick: ShownPick): SlotPlayer {
  const { player, playerOfDay } = pick;
  if (!player) return placeholderFor(pick);
  return playerOfDay ? { ...player, price: playerOfDay.price } : player;
}

/** In the order of the pitch. With points, each shows what the player has scored. */
export const savedPlaces = (picks: readonly ShownPick[], { hasPoints }: { hasPoints: boolean }): PitchSlot[] =>
  picks
    .flatMap((pick) => (pick.pitchPosition ? [{ ...pick, position: pick.pitchPosition }] : []))
    .sort((one, other) => one.position.order - other.position.order || one.slot - other.slot)
    .map((pick, index) => ({
      index,
      position: pick.position,
      player: playerOf(pick),
      hasPoints,
      score: pick.score,
    }));
