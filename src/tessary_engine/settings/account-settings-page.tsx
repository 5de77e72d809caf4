/*
 * Shows the account's settings as panels of links and, below them, a button for accounts that
 * aren't verified yet. The panels are drawn from a single table, so a new setting needs an entry
 * there and no new markup. The loading status of the account model governs the page: until it has
 * loaded, the rows are disabled and a spinner stands where the button may appear.
 */
import { navigate } from '../../foundation/navigation/navigation';
import type { RouteName } from '../../foundation/navigation/routes';
import { useModel } from '../../foundation/store/use-store';
import { type AccountTextKey, useAccountText } from '../../l10n';
import { Icon, type IconName } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { ListRow } from '../../ui/kit/list-row';
import { Panel } from '../../ui/kit/panel';
import { Spinner } from '../../ui/kit/spinner';
import { PageLink } from '../../ui/shell/page-link';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import styles from './settings.module.css';

/**
 * Read by position when the rows are drawn. The route doubles as the React key, so it must be
 * unique within its group.
 */
type Entry = [icon: IconName, label: AccountTextKey, to: RouteName];

/**
 * The order here is the order on the screen. Headings serve as keys of the panels and must differ
 * from each other.
 */
const groups: { heading: AccountTextKey; entries: Entry[] }[] = [
  {
    heading: 'notifications',
    entries: [
      ['notifications', 'pushNotifications', 'zk/settings/push-notifications'],
      ['device', 'devices', 'zk/settings/devices'],
    ],
  },
  { heading: 'privacyAndSecurity', entries: [['password', 'changePassword', 'zk/settings/change-password']] },
  {
    heading: 'responsibleGaming',
    entries: [
      ['suspend', 'suspendAccount', 'zk/settings/suspend-account'],
      ['closeAccount', 'closeAccount', 'zk/settings/close-account'],
    ],
  },
];

export function AccountSettingsPage() {
  const t = useAccountText();
  // The model can still be absent once loading is over. The rows are then usable, but the verify
  // button stays away, because the status of the account is unknown.
  const { model: account, status } = useModel('account', null);
  const isLoading = status === 'loading';
  return (
    <PageScaffold title={t('accountSettings')}>
      <div className={styles.page}>
        {groups.map(({ heading, entries }) => (
          <Panel key={heading} title={t(heading)} padded={false}>
            {entries.map(([icon, label, to]) => (
              <ListRow
                key={to}
                icon={icon}
                title={t(label)}
                link={<PageLink to={to} />}
                enabled={!isLoading}
                trailing={!isLoading && <Icon name="chevronRight" size={20} />}
              />
            ))}
          </Panel>
        ))}
        <div className={styles.action}>
          {isLoading ? (
            <Spinner size={24} />
          ) : (
            account &&
            account.status.current !== 'verified' && (
              <KitButton size="lg" label={t('verifyAccount')} onPress={() => navigate('zk/get-verified')} />
            )
          )}
        </div>
      </div>
    </PageScaffold>
  );
}
