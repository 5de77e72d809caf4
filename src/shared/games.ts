// What follows from the values of a game.

/** A user's id in the game begins with the id that the creator has. */
export const isCreatedBy = ({ creatorId }: { creatorId: string | null }, userId: string | null | undefined) =>
  Boolean(creatorId && userId && (userId === creatorId || userId.startsWith(`${creatorId}-`)));

/** From its start on, the rules of a game stay as they are. */
export const areRulesSettled = ({ status }: { status?: string }) => status === 'started' || status === 'finished';
