// Every page by its name, fetched when it is first needed.
import type { ComponentType } from 'react';
import { useParams } from '../foundation/navigation/navigation';
import type { PageName } from '../foundation/navigation/routes';
import { useIsTooEarly } from '../foundation/navigation/too-early';
import { VerifiedOnly } from '../tessary_engine/verified-only';
import { lazyComponent } from '../ui/kit/lazy-component';
import { PagePlaceholder } from './page-placeholder';

/**
 * One element for each wait in this file: for code, for the user's verification and for the
 * offered period. The user sees the same placeholder throughout.
 */
const placeholder = <PagePlaceholder />;
/**
 * Created once, outside any render: a new component type on each render would make React unmount
 * the page and lose its state.
 */
const WithdrawPage = lazyComponent(
  async () => (await import('../tessary_engine/wallet/withdraw-page')).WithdrawPage,
  placeholder,
);
/**
 * The two game pages are separate imports, so that viewing a game doesn't need the code of the
 * editor, and the other way round.
 */
const GamePage = lazyComponent(async () => (await import('../features/game_page')).GamePage, placeholder);
const GameEditorPage = lazyComponent(async () => (await import('../features/game_editor')).GameEditorPage, placeholder);

/**
 * Wraps a page in a component because `useIsTooEarly` is a hook and must run during a render.
 * While it is too early, the page isn't mounted, so its own hooks don't run either. Call this in a
 * loader, not in a render, as each call makes a new component type.
 */
const inOfferedPeriod = (Page: ComponentType) => () => (useIsTooEarly() ? placeholder : <Page />);

/**
 * Each entry is a function, so that building this table imports no page. The `Record` type makes a
 * missing page a compile error. Pages from the same module share one import, as the runtime keeps
 * loaded modules.
 */
export const pages: Record<PageName, () => Promise<ComponentType>> = {
  // `PageSlot` loads this page and the lobby without waiting for the later texts and icons, so
  // these two may use only those of the first download.
  authentication: async () => (await import('../tessary_engine/sign-in/authentication-page')).AuthenticationPage,
  'verify-email': async () => (await import('../tessary_engine/sign-in/email-verification-page')).EmailVerificationPage,
  'barred-account': async () => (await import('../tessary_engine/sign-in/barred-account-page')).BarredAccountPage,

  transactions: async () => (await import('../tessary_engine/wallet/transactions-page')).TransactionsPage,
  // The loader imports nothing itself: it gives a small component at once, and the code of the
  // withdrawal page follows when that page is rendered inside `VerifiedOnly`.
  withdraw: async () => () => (
    <VerifiedOnly fallback={placeholder}>
      <WithdrawPage />
    </VerifiedOnly>
  ),
  'get-verified': async () => (await import('../tessary_engine/verification')).GetVerifiedPage,
  document: async () => (await import('../tessary_engine/verification')).DocumentPage,
  'home-address': async () => (await import('../tessary_engine/verification')).HomeAddressPage,
  identity: async () => (await import('../tessary_engine/verification')).IdentityPage,
  'account-settings': async () =>
    (await import('../tessary_engine/settings/account-settings-page')).AccountSettingsPage,
  'change-password': async () => (await import('../tessary_engine/settings/change-password-page')).ChangePasswordPage,
  'close-account': async () => (await import('../tessary_engine/settings/close-account-page')).CloseAccountPage,
  devices: async () => (await import('../tessary_engine/settings/devices-page')).ConnectedDevicesPage,
  'suspend-account': async () => (await import('../tessary_engine/settings/suspend-account-page')).SuspendAccountPage,
  'account-push-notifications': async () =>
    (await import('../tessary_engine/settings/push-notifications-page')).PushNotificationsPage,
  'push-notifications': async () => (await import('../features/notifications')).GameNotificationsPage,

  lobby: async () => (await import('../features/lobby')).LobbyPage,
  'my-games': async () => (await import('../features/lobby')).MyGamesPage,
  // The mode is read on each render, not when the page is loaded. So a change from `view` to
  // another mode swaps the two pages within the same slot. Any mode but `view` leads to the
  // editor.
  game: async () => () => (useParams().mode === 'view' ? <GamePage /> : <GameEditorPage />),
  portfolio: async () => (await import('../features/team_hub')).PortfolioPage,
  'quick-swap': async () => (await import('../features/quick_swap')).QuickSwapPage,
  // The import comes first and the wrapper second, so the code is fetched even when it is too
  // early to show the page.
  rosters: async () => inOfferedPeriod((await import('../features/team_hub')).RostersPage),
  picks: async () => (await import('../features/team_hub')).PicksPage,
  'roster-editor': async () => inOfferedPeriod((await import('../features/team_page')).RosterEditorPage),
  gameplay: async () => (await import('../features/stats')).ReportsPage,
};
