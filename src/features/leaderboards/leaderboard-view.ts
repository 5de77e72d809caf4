// The user's settings of a game's leaderboard, which "back" restores.
import type { ReadRow } from '../../data/reads';
import { currentExtra, pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import type { GamePeriod } from '../../models/game-period';
import { hasBegun } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import type { ShownPeriod } from '../../ui/shell/period-selector';

export type LeaderboardGame = ReadRow<'game'>;
export type Ranking = ReadRow<'leaderboardRankings'>;

/** A user's team in a game, whatever the game period. */
export type Entrant = Pick<
  Ranking,
  'gameId' | 'userId' | 'userExternalId' | 'slot' | 'teamName' | 'username' | 'countryId'
>;

export const entrantOf = (ranking: Entrant): Entrant => {
  const { gameId, userId, userExternalId, slot, teamName, username, countryId } = ranking;
  return { gameId, userId, userExternalId, slot, teamName, username, countryId };
};

type EntrantId = Pick<Entrant, 'userId' | 'slot'>;

export const isSameEntrant = (one: EntrantId, other: EntrantId) =>
  one.userId === other.userId && one.slot === other.slot;

interface LeaderboardView {
  periodId: string;
  /** Shows the user's own teams alone. */
  isOwnOnly: boolean;
  /** The entrants to compare, at most two. Undefined while the user doesn't compare. */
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

/** The search text. Undefined while the search is closed. */
export const useBoardSearch = () => useExtra(search);
export const setBoardSearch = (query: string | undefined) => setExtra(search, query);

export const useLeaderboardView = () => useExtra(view);
export const changeView = (changes: Partial<LeaderboardView>) => setExtra(view, { ...currentExtra(view), ...changes });

/** "Overall" ends a comparison, as it has no teams to compare. */
export const choosePeriod = (periodId: string) =>
  changeView(periodId === OVERALL ? { periodId, compared: undefined } : { periodId });

/** Adds or removes an entrant. A third one isn't added. */
export function toggleCompared(entrant: Entrant): readonly Entrant[] {
  const before = currentExtra(view).compared ?? [];
  const others = before.filter((one) => !isSameEntrant(one, entrant));
  const compared = others.length < before.length || before.length > 1 ? others : [...before, entrantOf(entrant)];
  changeView({ compared });
  return compared;
}

/** A contest has one game period. */
export const hasOnePeriod = ({ type }: Pick<LeaderboardGame, 'type'>) => type === 'contest';

export type LeaderboardPeriod = ShownPeriod &
  Pick<GamePeriod, 'parentId' | 'imageUrl'> & { parent: Pick<GamePeriod, 'countryId' | 'imageUrl'> | null };

/** The game periods of a league that have begun, the latest first, or the one of a contest. Undefined while they load. */
export function useBoardPeriods(game: LeaderboardGame): readonly LeaderboardPeriod[] | undefined {
  const { rows, status } = useStore('gamePeriods', useSeasonScope());
  if (hasOnePeriod(game)) return game.startGamePeriod ? [game.startGamePeriod] : [];
  if (status === 'loading') return undefined;
  return rows.filter((period) => hasBegun(period) && game.gamePeriodIds.includes(period.id)).toReversed();
}
