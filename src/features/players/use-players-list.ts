// `usePlayersList` reads the players of a list. During a race, it refetches them each minute, for their points.
import type { ReadArgs } from '../../data/reads';
import { useSeason } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';

const withoutFilters = ({ competitionUuid, seasonUuid, gamePeriodId }: ReadArgs<'playersList'>) => ({
  competitionUuid,
  seasonUuid,
  gamePeriodId,
});

export function usePlayersList(args: ReadArgs<'playersList'> | undefined) {
  const isRacing = useSeason()?.isLocked;
  useStore('racingPlayers', isRacing ? args && withoutFilters(args) : undefined);
  return useStore('playersList', args);
}
