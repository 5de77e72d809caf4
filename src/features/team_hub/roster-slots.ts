// How many teams a user has room for, and which number the next one gets.

/** The slots in their order, and the first one that has no team. */
export function slotsWith<Slot extends { slot: number }>(teams: readonly Slot[], count: number) {
  const slots = Array.from({ length: count }, (_, index) => {
    const slot = index + 1;
    return { id: String(slot), slot, team: teams.find((team) => team.slot === slot) };
  });
  return { slots, freeSlot: slots.find(({ team }) => !team)?.slot };
}
