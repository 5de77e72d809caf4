// `usePlayersList` reads the players of a list. During a race, it refetches their points as often as a player's own card does.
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
