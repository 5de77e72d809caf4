// `usePlayersList` gives the players of a list. While a race moves their points, it is no further behind than a player's own card.
import type { ReadArgs } from '../../data/reads';
import { useSeason } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';

const listOf = ({ competitionUuid, seasonUuid, gamePeriodId }: ReadArgs<'playersList'>) => ({
  competitionUuid,
  seasonUuid,
  gamePeriodId,
});

export function usePlayersList(args: ReadArgs<'playersList'> | undefined) {
  const isRacing = useSeason()?.isLocked;
  useStore('racingPlayers', isRacing ? args && listOf(args) : undefined);
  return useStore('playersList', args);
}
