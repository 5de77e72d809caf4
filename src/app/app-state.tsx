// Keeps what all screens share up to date: the competition and season of the address, and what the routes' rules look at.
import { useLayoutEffect } from 'react';
import { appSettings } from '../page/app-settings';
import { setRouteContext, usePlace } from '../page/navigation';
import { competitionScope, pickScope, useSeasonScope } from '../page/scope';
import { useSession } from '../page/session';
import { useStore } from '../page/use-store';

const isHosted = appSettings.isOptionEnabled('isNetworkApp');
const startName = appSettings.get('options.defaultRouteName', 'text', 'index-lobby');

/** Everyone may look around until there is a page to log in with. */
const CAN_LOG_IN = false;

/** Stands beside the pages, so that they aren't drawn again when it is. */
export function AppState() {
  const competitions = useStore('competitions', null).rows;
  const params = usePlace((place) => place?.params);
  const earlier = useSeasonScope();
  const picked = params && pickScope(competitions, params, earlier);
  const isSame = picked?.competitionUuid === earlier?.competitionUuid && picked?.seasonUuid === earlier?.seasonUuid;
  const scope = isSame ? earlier : picked;
  const [season] = useStore('season', scope).rows;
  const competition = competitions.find(({ uuid }) => uuid === scope?.competitionUuid);
  const session = useSession();

  useLayoutEffect(() => competitionScope.setState({ scope, competition, season }), [scope, competition, season]);

  useLayoutEffect(() => {
    if (!session) return;
    const isSignedIn = session.userId !== null || !CAN_LOG_IN;
    setRouteContext({ isSignedIn, isHosted, competitions, scope, season, startName });
  }, [session, competitions, scope, season]);

  return null;
}
