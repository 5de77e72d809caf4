// The menus: `useDrawerMenu()` for the navigation drawer, `useBottomBarMenu()` for the bar of a phone.

import { createElement } from 'react';
import { appSettings } from '../../foundation/app-settings';
import type { RouteName } from '../../foundation/navigation/routes';
import { signOut } from '../../foundation/sign-out';
import { useSession } from '../../foundation/store/session';
import { useModel } from '../../foundation/store/use-store';
import {
  type AppText,
  type KitText,
  type Language,
  useAccountText,
  useFormat,
  useKitText,
  useLanguage,
  useText,
} from '../../l10n';
import { personName } from '../../shared/names';
import type { AppSettings } from '../../shared/settings';
import type { IconName } from '../kit/icon';
import type { KitMenuChoice } from '../kit/kit-menu';
import { showSnackMessage } from '../kit/snacks';
import { StatusBadge } from './status-badge';

/** An entry leads to a route or to a web page, does something, or opens a submenu. */
export interface MenuItem {
  /**
   * Also the key of the row in the drawer, so two entries of one menu need different labels.
   */
  label: string;
  icon?: IconName;
  /**
   * Takes precedence over the fields below: an entry with a route is drawn as a link, and its
   * `url`, `action` and `children` are not used by a press.
   */
  route?: RouteName;
  /** Where `route` redirects until the user may open it. */
  redirectRoute?: RouteName;
  url?: string;
  action?: () => void;
  /**
   * One level only: an entry chosen from a submenu is followed by its route, address or action,
   * and its own children would not open.
   */
  children?: MenuRow[];
  /** Marks the current choice in a submenu. */
  isChosen?: boolean;
  /** Shown under the label, and at the end of the row, in a submenu. */
  detail?: string;
  trailing?: KitMenuChoice['trailing'];
}

/** A heading has a short form for the narrow drawer. */
interface MenuHeading {
  heading: string;
  short?: string;
}

/**
 * Told apart by shape: a divider is a plain string, an entry has `label`, a heading has `heading`.
 * Code that uses `in` must check for the string first.
 */
export type MenuRow = MenuItem | MenuHeading | 'divider';

/**
 * What the hooks have read, passed in as values, so that the functions building the menus are not
 * hooks and may be called in any order.
 */
interface MenuContext {
  t: AppText;
  kit: KitText;
  settings: AppSettings;
  isSignedIn: boolean;
}

/**
 * The entries from here on are functions of the texts, because their labels change with the
 * language. The drawer and the bottom bar both build from them, which keeps label, icon and route
 * the same in the two.
 */
const lobby = (t: AppText): MenuItem => ({ label: t('lobby'), icon: 'lobby', route: 'index-lobby' });
const myGames = (t: AppText): MenuItem => ({ label: t('myGames'), icon: 'myGames', route: 'my-games' });
const portfolio = (t: AppText): MenuItem => ({ label: t('portfolio'), icon: 'portfolio', route: 'portfolio' });
const teams = (t: AppText): MenuItem => ({ label: t('teams'), icon: 'teams', route: 'teams' });
const lineups = (t: AppText): MenuItem => ({ label: t('lineups'), icon: 'lineups', route: 'lineups' });
const picks = (t: AppText): MenuItem => ({ label: t('picks'), icon: 'picks', route: 'picks' });
const predictions = (t: AppText): MenuItem => ({ label: t('predictions'), icon: 'predictions', route: 'predictions' });

/**
 * Returns the rows in the order shown. Entries that depend on a condition are spread from an array
 * of one or none, so a missing entry leaves no gap in the list.
 */
function drawerMenu({ t, kit, settings, isSignedIn }: MenuContext): MenuRow[] {
  // Built ahead of the rows, since its length decides whether there is a community entry at all: a
  // submenu without links would be pointless.
  const community = communityLinks(settings);
  return [
    lobby(t),
    myGames(t),
    { label: t('createGame'), icon: 'createGame', route: 'create-game' },
    portfolio(t),
    'divider',
    { heading: t('gameFormats'), short: t('forLabel') },
    teams(t),
    lineups(t),
    picks(t),
    predictions(t),
    'divider',
    { label: t('gameplay'), icon: 'gameplay', route: 'gameplay' },
    { label: t('leaderboards'), icon: 'leaderboards', route: 'leaderboards' },
    'divider',
    { label: t('settings'), icon: 'settings', children: settingsMenu(t) },
    ...(community.length ? [{ label: t('community'), icon: 'community' as const, children: community }] : []),
    { label: kit('more'), icon: 'more', children: moreMenu(t, settings.get('website', 'text', '')) },
    ...(isSignedIn ? [{ label: kit('logout'), icon: 'logout' as const, action: () => void signOut() }] : []),
  ];
}

const settingsMenu = (t: AppText): MenuRow[] => [
  { heading: t('notifications') },
  { label: t('pushNotifications'), icon: 'notifications', route: 'settings/push-notifications' },
];

/**
 * Paths are appended to `website` with their own slash, so the setting has to come without one at
 * its end.
 */
const moreMenu = (t: AppText, website: string): MenuRow[] => [
  { heading: t('aboutTheGame') },
  { label: t('subscriptions'), icon: 'price', url: `${website}/subscriptions` },
  { label: t('gameRules'), icon: 'gameRules', url: `${website}/game-rules` },
  { label: t('pointsScoring'), icon: 'points', url: `${website}/points-scoring` },
  { label: t('dynamicPricing'), icon: 'dynamicPricing', url: `${website}/dynamic-pricing` },
  { label: t('kestrum'), icon: 'gauge', url: `${website}/kestrum` },
  { label: t('boosterChips'), icon: 'boosters', url: `${website}/booster-chips` },
  { label: t('faq'), icon: 'help', url: `${website}/frequently-asked-questions` },
  { label: t('support'), icon: 'support', url: `${website}/support` },
  'divider',
  { heading: t('aboutVelmora') },
  { label: t('privacyPolicy'), url: `${website}/privacy-policy` },
  { label: t('termsAndConditions'), url: `${website}/terms-and-conditions` },
];

/** The settings name an icon by its number in an icon font that the app doesn't load. */
const networkIcons: Record<string, IconName> = {
  '\ue0d5': 'discord',
  '\ue0d6': 'facebook',
  '\ue0d7': 'instagram',
  '\ue0d8': 'reddit',
  '\ue278': 'xNetwork',
};

interface CommunityLink {
  label: string;
  icon: string;
  /** Missing for a network where the game has no page. */
  url?: string;
}

/**
 * `flatMap` filters and maps in one step: a network without an address yields no entry. An icon
 * number that `networkIcons` doesn't know gives an entry without an icon.
 */
const communityLinks = (settings: AppSettings): MenuItem[] =>
  (settings.get('social', 'list', []) as readonly CommunityLink[]).flatMap(({ label, icon, url }) =>
    url ? [{ label, url, icon: networkIcons[icon] }] : [],
  );

/**
 * The bar has room for few entries, so the four formats share a submenu here, while the drawer
 * lists them directly under a heading.
 */
const bottomBarMenu = ({ t }: Pick<MenuContext, 't'>): MenuItem[] => [
  lobby(t),
  myGames(t),
  portfolio(t),
  {
    label: t('formats'),
    icon: 'formats',
    children: [{ heading: t('gameFormats') }, teams(t), lineups(t), predictions(t), picks(t)],
  },
];

/**
 * The entry for signing out needs both a session with a user and an app that isn't hosted; inside
 * another app it is left out even with a session.
 */
export function useDrawerMenu(): MenuRow[] {
  const [t, kit, session] = [useText(), useKitText(), useSession()];
  return drawerMenu({ t, kit, settings: appSettings, isSignedIn: Boolean(session?.userId) && !appSettings.isHosted });
}

export const useBottomBarMenu = () => bottomBarMenu({ t: useText() });

/**
 * Payments and settings come apart so that `useWallet` can put a divider between them.
 */
export function useAccountMenu(): [payments: MenuItem[], settings: MenuItem] {
  const [t, accountText] = [useText(), useAccountText()];
  return [
    [
      { label: t('transactions'), icon: 'transactions', route: 'zk/transactions' },
      { label: t('withdraw'), icon: 'winnings', route: 'zk/withdraw', redirectRoute: 'zk/get-verified' },
    ],
    { label: accountText('accountSettings'), icon: 'settings', route: 'zk/settings' },
  ];
}

/**
 * `DrawerMenu` spreads this into `AccountMenuButton`, so the field names are also names of its
 * props.
 */
export interface Wallet {
  /**
   * The bare number, next to the formatted one in the menu. Undefined until the account or the
   * user has loaded.
   */
  balance: number | undefined;
  menu: MenuItem;
}

/** Undefined while signed out, and inside another app. */
export function useWallet(): Wallet | undefined {
  // All hooks of this function stand before the early return, because signing in or out between
  // two renders must not change how many of them run.
  const [t, session, { formatBalance }] = [useAccountText(), useSession(), useFormat()];
  const [payments, accountSettings] = useAccountMenu();
  const account = useModel('account', null).model;
  const user = useModel('accountUser', null).model; // from the sign-in, until the account has loaded
  if (!session?.userId || appSettings.isHosted) return undefined;
  // Picks one whole record: once the account is there, the balance of the user is no longer read,
  // even if the account had none.
  const { balance } = account ?? user ?? {};
  // Unlike the balance, this falls back by value: the user's status also serves if the account has
  // no current one.
  const status = account?.status.current ?? user?.status;
  // The balance itself is an entry. Any status but "verified", including one not yet known, leads
  // to the verification page instead of the transactions.
  const balanceItem: MenuItem = {
    label: formatBalance(balance),
    detail: t('balance'),
    icon: 'wallet',
    trailing: createElement(StatusBadge, { status }),
    route: status === 'verified' ? 'zk/transactions' : 'zk/get-verified',
  };
  // Without a name, the menu begins with the balance and has no empty heading.
  const name = personName(account ?? user ?? {});
  const children: MenuRow[] = [
    ...(name ? [{ heading: name }] : []),
    balanceItem,
    { heading: t('payments') },
    ...payments,
    'divider',
    accountSettings,
  ];
  return { balance, menu: { label: t('balance'), icon: 'wallet', children } };
}

/** Undefined if there is only one language. */
export function useLanguageMenu(): MenuItem | undefined {
  const kit = useKitText();
  const { language, languages, setLanguage } = useLanguage();
  // A failed change is caught here and reported in a message, so callers get no rejection to
  // handle.
  const choose = (code: Language) => setLanguage(code).catch(() => showSnackMessage(kit('couldNotLoad'), 'failure'));
  // Stands after the hooks, so the number of languages doesn't alter which hooks run.
  if (languages.length < 2) return undefined;
  // The entry shows the name of the current language. If its code isn't in the list, the general
  // word for "language" takes its place.
  return {
    label: languages.find(({ code }) => code === language)?.name ?? kit('language'),
    icon: 'language',
    children: languages.map(({ code, name }) => ({
      label: name,
      isChosen: code === language,
      // The promise is dropped on purpose, as an action returns nothing and `choose` has dealt
      // with failure.
      action: () => void choose(code),
    })),
  };
}
