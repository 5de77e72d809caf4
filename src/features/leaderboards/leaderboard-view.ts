// What the user has set on a game's leaderboard: "back" finds it again.
import type { ReadRow } from '../../data/reads';
import { currentExtra, pageExtra, setExtra, useExtra } from '../../foundation/page-extra';
import { useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import type { GamePeriod } from '../../models/game-period';
import { hasBegun } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import type { ShownPeriod } from '../../ui/shell/period-selector';

export type LeaderboardGame = ReadRow<'game'>;
export type Ranking = ReadRow<'leaderboardRankings'>;

/** Whoever takes part with a team, whatever the game period. */
export type Entrant = Pick<
  Ranking,
  'gameId' | 'userId' | 'userExternalId' | 'slot' | 'teamName' | 'username' | 'countryId'
>;

export const entrantOf = (ranking: Entrant): Entrant => {
  const { gameId, userId, userExternalId, slot, teamName, username, countryId } = ranking;
  return { gameId, userId, userExternalId, slot, teamName, username, countryId };
};

type Slot = Pick<Entrant, 'userId' | 'slot'>;

export const isSameEntrant = (one: Slot, other: Slot) => one.userId === other.userId && one.slot === other.slot;

interface LeaderboardView {
  periodId: string;
  /** Shows the user's own teams alone. */
  isOwnOnly: boolean;
  /** Those who are being compared, at most two. Absent while nobody is. */
  compared: readonly Entrant[] | undefined;
}

const view = pageExtra<LeaderboardView>('leaderboard', {
  periodId: OVERALL,
  isOwnOnly: false,
  compared: undefined,
});

const search = pageExtra<string | undefined>('leaderboardSearch', undefined);

/** How long a search waits for another letter, in milliseconds. */
export const SEARCH_DELAY = 500;

/** What is searched for; absent while nobody searches. */
export const useBoardSearch = () => useExtra(search);
export const setBoardSearch = (query: string | undefined) => setExtra(search, query);

export const useLeaderboardView = () => useExtra(view);
export const changeView = (changes: Partial<LeaderboardView>) => setExtra(view, { ...currentExtra(view), ...changes });

/** There is nothing to compare of a whole season. */
export const choosePeriod = (periodId: string) =>
  changeView(periodId === OVERALL ? { periodId, compared: undefined } : { periodId });

/** A third one has no place. */
export function toggleCompared(entrant: Entrant): readonly Entrant[] {
  const before = currentExtra(view).compared ?? [];
  const others = before.filter((one) => !isSameEntrant(one, entrant));
  const compared = others.length < before.length || before.length > 1 ? others : [...before, entrantOf(entrant)];
  changeView({ compared });
  return compared;
}

/** A contest has one game period. */
export const isOfOnePeriod = ({ type }: Pick<LeaderboardGame, 'type'>) => type === 'contest';

export type LeaderboardPeriod = ShownPeriod &
  Pick<GamePeriod, 'parentId' | 'imageUrl'> & { parent: Pick<GamePeriod, 'countryId' | 'imageUrl'> | null };

/** Those of a game in which points can have been scored, the latest first. Undefined while they load. */
export function useBoardPeriods(game: LeaderboardGame): readonly LeaderboardPeriod[] | undefined {
  const { rows, status } = useStore('gamePeriods', useSeasonScope());
  if (isOfOnePeriod(game)) return game.startGamePeriod ? [game.startGamePeriod] : [];
  if (status === 'loading') return undefined;
  return rows.filter((period) => hasBegun(period) && game.gamePeriodIds.includes(period.id)).toReversed();
}
