// Keeps shared state up to date: the competition and season of the address, and what the redirect rules depend on.
import { useEffect, useLayoutEffect } from 'react';
import { appSettings } from '../foundation/app-settings';
import { setRouteContext, useRouteLocation } from '../foundation/navigation/navigation';
import { useExtra } from '../foundation/navigation/page-extra';
import { pageSeason } from '../foundation/navigation/page-season';
import { isPending } from '../foundation/navigation/route-location';
import { competitionScope, pickScope, useSeasonScope } from '../foundation/season/scope';
import { useSession } from '../foundation/store/session';
import { useStore } from '../foundation/store/use-store';
import { sendLanguage } from '../foundation/store/worker-link';
import { useLanguage } from '../l10n';
import { useAccountStatus } from '../tessary_engine/account-state';

/**
 * Read once when the module loads, so it can't change between renders and needs no place in the
 * dependencies of the effect that passes it on.
 */
const startName = appSettings.get('options.defaultRouteName', 'text', 'index-lobby');

/** Stands beside the pages, not around them, so that they don't render with it. */
export function AppState() {
  const competitionList = useStore('competitions', null);
  const { rows: competitions, fetchCount } = competitionList;
  // Undefined while there is no address or a pending one. Then `nextScope` is undefined too, and
  // no scope outlasts the wait.
  const params = useRouteLocation((location) => (location && !isPending(location) ? location.params : undefined));
  const keptSeason = useExtra(pageSeason);
  const lastScope = useSeasonScope();
  const lastParams = lastScope && { competition: lastScope.competitionUuid, season: lastScope.seasonUuid };
  // Later spreads win: the address overrides the kept season, which overrides the last scope. So
  // an address that names only a competition still gets a season to start from.
  const nextScope = params && pickScope(competitions, { ...lastParams, ...keptSeason, ...params });
  const isSameScope =
    nextScope?.competitionUuid === lastScope?.competitionUuid && nextScope?.seasonUuid === lastScope?.seasonUuid;
  // Keeps the old object if both ids are equal, since the effects below compare `scope` by
  // identity and would otherwise run after renders that changed nothing. Two missing scopes also
  // count as the same.
  const scope = isSameScope ? lastScope : nextScope;
  const seasonList = useStore('season', scope);
  const [season] = seasonList.rows;
  // Rows alone don't suffice: during a refetch or after an error, old rows may still be there, but
  // the flag is false.
  const isCurrent = [competitionList, seasonList].every(
    ({ isFetched, isFetching, error }) => isFetched && !isFetching && !error,
  );
  useStore('gameUser', scope); // fetches the user's country into the cache, where the lobby's reads need it
  const competition = competitions.find(({ uuid }) => uuid === scope?.competitionUuid);
  const session = useSession();
  const accountStatus = useAccountStatus();
  const { language } = useLanguage();

  useEffect(() => sendLanguage(language), [language]);

  // Has to stay above the next effect: React runs them in this order, so the shared scope is set
  // before the redirect rules get theirs. Both run before the browser paints.
  useLayoutEffect(() => competitionScope.setState({ scope, competition, season }), [scope, competition, season]);

  useLayoutEffect(() => {
    // Until the session is known, the rules get no context from here, rather than one that claims
    // the user is signed out.
    if (!session) return;
    const { userId, needsVerification } = session;
    const isSignedIn = userId !== null;
    setRouteContext({
      isSignedIn,
      needsVerification,
      isHosted: appSettings.isHosted,
      accountStatus,
      competitions,
      fetchCount,
      isCurrent,
      scope,
      season,
      startName,
    });
  }, [session, accountStatus, competitions, fetchCount, isCurrent, scope, season]);

  return null;
}
