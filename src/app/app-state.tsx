// Keeps shared state up to date: the competition and season of the address, and what the redirect rules depend on.
import { useEffect, useLayoutEffect } from 'react';
import { appSettings } from '../foundation/app-settings';
import { setRouteContext, usePlace } from '../foundation/navigation';
import { useExtra } from '../foundation/page-extra';
import { pageSeason } from '../foundation/page-season';
import { isPending } from '../foundation/place';
import { competitionScope, pickScope, useSeasonScope } from '../foundation/scope';
import { useSession } from '../foundation/session';
import { useStore } from '../foundation/use-store';
import { sendLanguage } from '../foundation/worker-link';
import { useLanguage } from '../l10n';
import { useAccountStatus } from '../tessary_engine/account-state';

const isHosted = appSettings.isOptionEnabled('isNetworkApp');
const startName = appSettings.get('options.defaultRouteName', 'text', 'index-lobby');

/** Stands beside the pages, not around them, so that they don't render with it. */
export function AppState() {
  const all = useStore('competitions', null);
  const { rows: competitions, fetchCount } = all;
  const params = usePlace((place) => (place && !isPending(place) ? place.params : undefined));
  const kept = useExtra(pageSeason);
  const earlier = useSeasonScope();
  const current = earlier && { competition: earlier.competitionUuid, season: earlier.seasonUuid };
  const picked = params && pickScope(competitions, { ...current, ...kept, ...params });
  const isSame = picked?.competitionUuid === earlier?.competitionUuid && picked?.seasonUuid === earlier?.seasonUuid;
  const scope = isSame ? earlier : picked;
  const own = useStore('season', scope);
  const [season] = own.rows;
  const isCurrent = [all, own].every(({ isFetched, isFetching, error }) => isFetched && !isFetching && !error);
  useStore('gameUser', scope); // fetches the user's country into the cache, where the lobby's reads need it
  const competition = competitions.find(({ uuid }) => uuid === scope?.competitionUuid);
  const session = useSession();
  const accountStatus = useAccountStatus();
  const { language } = useLanguage();

  useEffect(() => sendLanguage(language), [language]);

  useLayoutEffect(() => competitionScope.setState({ scope, competition, season }), [scope, competition, season]);

  useLayoutEffect(() => {
    if (!session) return;
    const { userId, needsVerification } = session;
    const isSignedIn = userId !== null;
    setRouteContext({
      isSignedIn,
      needsVerification,
      isHosted,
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
