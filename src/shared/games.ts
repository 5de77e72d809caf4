/** A user's id may be the creator's id with a suffix. */
export const isCreatedBy = ({ creatorId }: { creatorId: string | null }, userId: string | null | undefined) =>
  Boolean(creatorId && userId && (userId === creatorId || userId.startsWith(`${creatorId}-`)));

/** From its start on, the rules of a game stay as they are. */
export const areRulesSettled = ({ status }: { status?: string }) => status === 'started' || status === 'finished';

interface EnterableGame {
  type: string;
  startGamePeriod?: { isShortTerm: boolean } | null;
}

/** Whether a game is entered with teams or lineups. Only a contest of a single day takes lineups. */
export const rosterTypeOf = ({ type, startGamePeriod }: EnterableGame) =>
  type === 'contest' && startGamePeriod?.isShortTerm ? 'lineup' : 'team';

/** Whether one more team can enter. */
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

/** Whether games can be entered, left or created in this season. While its last week is played, only those with `isInPlay`. */
export const seasonAllowsGameActions = (season: Season | undefined, isInPlay: boolean) =>
  season !== undefined && !season.isFinished && (!(season.isLocked && season.isLastGameweek) || isInPlay);

/** Whether a game has ranks and points. A contest that takes entries while it is played has the status "upcoming" until its end. */
export const hasStarted = ({ status, isInPlay }: { status: string; isInPlay: boolean }) =>
  status !== 'upcoming' || isInPlay;

/** A league takes teams until its end, a contest until its start or, with `isInPlay`, its end. */
export const isOpenForEntries = (
  season: Season | undefined,
  { type, status, isInPlay }: { type: string; status: string; isInPlay: boolean },
) =>
  status !== 'finished' &&
  (type === 'league' || status !== 'started' || isInPlay) &&
  seasonAllowsGameActions(season, isInPlay);
