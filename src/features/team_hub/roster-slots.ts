// How many teams a user has room for, and which number the next one gets.
import type { Season } from '../../models/season';

/** For a season without `maxSlots`, and while the season loads. */
const DEFAULT_SLOTS = 3;

export const slotCount = (season: Pick<Season, 'maxSlots'> | undefined) => season?.maxSlots || DEFAULT_SLOTS;

/** The slots by number, and the first free one. Slots above `maxSlots` are included if they have a team. */
export function slotsWith<Roster extends { slot: number }>(teams: readonly Roster[], maxSlots: number) {
  const numbers = new Set([
    ...Array.from({ length: maxSlots }, (_, index) => index + 1),
    ...teams.map(({ slot }) => slot),
  ]);
  const slots = [...numbers]
    .sort((a, b) => a - b)
    .map((slot) => ({ id: String(slot), slot, team: teams.find((team) => team.slot === slot) }));
  return { slots, freeSlot: slots.find(({ team }) => !team)?.slot };
}
