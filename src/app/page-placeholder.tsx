// `PagePlaceholder` is shown while a page is loading: its title, as far as that is known, and the back button.
import { useEffect, useState } from 'react';
import { useRouteLocation } from '../foundation/navigation/navigation';
import { type RouteLocation, routeOf } from '../foundation/navigation/route-location';
import type { PageName, RosterType } from '../foundation/navigation/routes';
import { useSeasonScope } from '../foundation/season/scope';
import { useModel } from '../foundation/store/use-store';
import { type AccountText, type AppText, gameKindLabel, gameKindNoun, useAccountText, useText } from '../l10n';
import { FILE_TIMEOUT_MS } from '../platform/fresh-files';
import { useBreakpoint } from '../ui/kit/breakpoints';
import { LoadingState } from '../ui/kit/loading-state';
import { PageScaffold } from '../ui/shell/page-scaffold';
import { showFailure } from './page-failure';

/**
 * What a title may depend on. `name` is that of the route, not of the page, since several routes
 * can share one page.
 */
interface TitleArgs extends Pick<RouteLocation, 'name' | 'params'> {
  t: AppText;
  accountText: AccountText;
  /** Undefined while it is loading, and in a narrow window. */
  gameName: string | undefined;
}
type Title = (args: TitleArgs) => string;

/**
 * The key of the text is the roster type with an "s" appended, so a new `RosterType` also needs a
 * text under that plural.
 */
const rosterList: Title = ({ t, params }) => t(`${params.rosterType as RosterType}s`);
const getVerified: Title = ({ t }) => t('getVerified');
const pushNotifications: Title = ({ t }) => t('pushNotifications');

/** The pages that are left out have no header. */
const titles: Record<Exclude<PageName, 'authentication' | 'verify-email' | 'barred-account'>, Title> = {
  transactions: ({ t }) => t('transactions'),
  withdraw: ({ t }) => t('withdraw'),
  'get-verified': getVerified,
  document: getVerified,
  'home-address': getVerified,
  identity: getVerified,
  'account-settings': ({ accountText }) => accountText('accountSettings'),
  'change-password': ({ accountText }) => accountText('changePassword'),
  'close-account': ({ accountText }) => accountText('closeAccount'),
  devices: ({ accountText }) => accountText('devices'),
  'suspend-account': ({ accountText }) => accountText('suspendAccount'),
  'account-push-notifications': pushNotifications,
  'push-notifications': pushNotifications,
  lobby: ({ t }) => t('lobby'),
  'my-games': ({ t }) => t('myGames'),
  // A game that is being created has no name yet. For others, the kind of game stands in until the
  // name is there, and for good in a narrow window, where `gameName` stays undefined.
  game: ({ t, params, gameName }) =>
    params.mode === 'create' ? t('createGame') : (gameName ?? gameKindNoun(t, params.gameType ?? '')),
  portfolio: ({ t }) => t('portfolio'),
  'quick-swap': ({ t }) => t('quickSwap'),
  rosters: rosterList,
  picks: rosterList,
  'roster-editor': ({ t, params }) => gameKindLabel(t, params.rosterType ?? ''),
  // The route `leaderboards` shares this page but has a title of its own, under a key equal to its
  // name. Other routes of the page get the general title.
  gameplay: ({ t, name }) => t(name === 'leaderboards' ? name : 'gameplay'),
};

export function PagePlaceholder() {
  const location = useRouteLocation((current) => current);
  const page = location && routeOf(location.name).page;
  // Undefined for the pages left out of `titles`. The cast only satisfies the compiler;
  // `Object.hasOwn` is the real check.
  const title = page && Object.hasOwn(titles, page) ? titles[page as keyof typeof titles] : undefined;
  // Without an address or a title there is nothing to put into a header, so the loading state
  // stands alone.
  return location && title ? <WithTitle location={location} title={title} /> : <LoadingWithTimeout />;
}

/** Shows an error after the timeout. A page that arrives later still replaces it. */
function LoadingWithTimeout({ label }: { label?: string }) {
  const [isTimedOut, setTimedOut] = useState(false);
  useEffect(() => {
    // `setTimeout` hands its third argument to the callback, so this calls `setTimedOut(true)`.
    const timer = setTimeout(setTimedOut, FILE_TIMEOUT_MS, true);
    // The page has arrived, or the user has left: the timer must not fire for a placeholder that
    // is gone.
    return () => clearTimeout(timer);
  }, []);
  // As `missing`, the failure shows no message about a fault in the app, and it retries by itself
  // when the browser is online again.
  return isTimedOut ? showFailure('missing') : <LoadingState label={label} />;
}

/**
 * A component of its own, because its hooks need an address, which `PagePlaceholder` may lack.
 */
function WithTitle({ location: { name, params }, title }: { location: RouteLocation; title: Title }) {
  const [t, accountText] = [useText(), useAccountText()];
  const scope = useSeasonScope();
  // The address calls the id `gameUid`, while the store's key wants `uid`. Without it, or without
  // a scope, nothing is looked up.
  const { gameUid: uid } = params;
  const game = useModel('game', scope && uid ? { ...scope, uid } : undefined).model; // shares the page's own read
  const isWide = useBreakpoint() >= 768; // a phone has no room for the name of a game in its header
  // The name of the game shows up in one place only: in the header from a width of 768, else as
  // the label of the loading state.
  return (
    <PageScaffold title={title({ name, params, t, accountText, gameName: isWide ? game?.name : undefined })}>
      <LoadingWithTimeout label={isWide ? undefined : game?.name} />
    </PageScaffold>
  );
}
