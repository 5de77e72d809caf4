// What follows from the values of a game.

/** A user's id in the game begins with the id that the creator has. */
export const isCreatedBy = ({ creatorId }: { creatorId: string | null }, userId: string | null | undefined) =>
  Boolean(creatorId && userId && (userId === creatorId || userId.startsWith(`${creatorId}-`)));

/** From its start on, the rules of a game stay as they are. */
export const areRulesSettled = ({ status }: { status?: string }) => status === 'started' || status === 'finished';

interface Played {
  type: string;
  startGamePeriod?: { isShortTerm: boolean } | null;
}

/** What enters it. A league goes on with the season, a contest stays with its period: a whole weekend's team, or the lineup of a day. */
export const rosterTypeOf = ({ type, startGamePeriod }: Played) =>
  type === 'contest' && startGamePeriod?.isShortTerm ? 'lineup' : 'team';

/** For one more team. */
export const hasRoom = ({ rostersCount, rostersLimit }: { rostersCount: number; rostersLimit: number | null }) =>
  rostersLimit === null || rostersCount < rostersLimit;

/** From 1 for the first of `count` down to 0 for the last one. */
export const relativeRank = (rank: number, count: number) =>
  rank > 0 && count > 1 ? Math.max(0, (count - rank) / (count - 1)) : Number(rank === 1);

export const isOnPodium = (rank: number, count: number) => rank > 0 && rank <= (count < 3 ? 1 : 3);

interface Season {
  isFinished: boolean;
  isLocked: boolean;
  isLastGameweek: boolean;
}

/** Whether the season still lets somebody enter, leave or make games: in its last week, only those that run while it is played. */
export const seasonAllowsGameActions = (season: Season | undefined, isInPlay: boolean) =>
  season !== undefined && !season.isFinished && (!(season.isLocked && season.isLastGameweek) || isInPlay);

/** There are places and points to see. A contest that takes entries while it is played counts as upcoming until it is over. */
export const hasStarted = ({ status, isInPlay }: { status: string; isInPlay: boolean }) =>
  status !== 'upcoming' || isInPlay;

/** A league takes teams until its end, a contest until its start. */
export const isOpenForEntries = (
  season: Season | undefined,
  { type, status, isInPlay }: { type: string; status: string; isInPlay: boolean },
) =>
  status !== 'finished' &&
  (type === 'league' || status !== 'started' || isInPlay) &&
  seasonAllowsGameActions(season, isInPlay);
