// For a page whose address names no competition: `useKeptSeason()` gives that of now, and a reload or "back" finds it again.
import { useEffect } from 'react';
import type { Params } from './address';
import { pageExtra, setExtra, useExtra } from './page-extra';
import { useSeasonScope } from './scope';

export const pageSeason = pageExtra<Params>('season', {});

export function useKeptSeason() {
  const scope = useSeasonScope();
  const isKept = 'competition' in useExtra(pageSeason);
  useEffect(() => {
    if (scope && !isKept) setExtra(pageSeason, { competition: scope.competitionUuid, season: scope.seasonUuid });
  }, [scope, isKept]);
  return scope;
}
