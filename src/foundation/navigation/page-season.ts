// For a page whose address names no competition: `useKeptSeason()` returns the current season, and keeps it for a reload or "back".
import { useEffect } from 'react';
import { useSeasonScope } from '../season/scope';
import type { Params } from './address';
import { pageExtra, setExtra, useExtra } from './page-extra';

export const pageSeason = pageExtra<Params>('season', {});

export function useKeptSeason() {
  const scope = useSeasonScope();
  const isKept = 'competition' in useExtra(pageSeason);
  useEffect(() => {
    if (scope && !isKept) setExtra(pageSeason, { competition: scope.competitionUuid, season: scope.seasonUuid });
  }, [scope, isKept]);
  return scope;
}
