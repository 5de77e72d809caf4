// Which push messages the game sends to the user, and how often.
import { useEffect } from 'react';
import { useKeptSeason } from '../../foundation/navigation/page-season';
import { ListStates } from '../../foundation/season/list-states';
import { useCompetition } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import type { NotificationSubscriptionRow } from '../../models/notification';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { Panel } from '../../ui/kit/panel';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { NotificationItem } from './notification-item';
import { type NotificationGroup, notificationGroups, portfolioKinds } from './notification-kinds';
import styles from './notifications.module.css';
import { PushNotices, usePushPermission } from './push-notices';
import { saveAll, saveAllAtOnce } from './unsaved-changes';

export function GameNotificationsPage() {
  const [t, competition] = [useText(), useCompetition()];
  const title = t('pushNotifications');
  return (
    <PageScaffold title={title} documentTitle={`${t('settings')} - ${title}`}>
      <div className={styles.page}>
        {competition && <p className={styles.about}>{t('pushMessagesOf', { competition: competition.name })}</p>}
        <Settings groups={notificationGroups} />
      </div>
    </PageScaffold>
  );
}

/** Only the messages about the portfolio, in a panel over its page. */
export const PortfolioNotifications = () => (
  <ModalPanel title={useText()('portfolioNotificationSettings')} padded={false} height="auto">
    <Settings groups={[{ kinds: portfolioKinds }]} />
  </ModalPanel>
);

/**
 * Shared by the full page and the portfolio panel, which differ only in the groups they pass. A
 * user without subscriptions still gets all the switches: the empty state draws `Groups` with an
 * empty list rather than a message.
 */
function Settings({ groups }: Pick<GroupsProps, 'groups'>) {
  const subscriptions = useStore('notificationSubscriptions', useKeptSeason());
  useSaveOnLeaving();
  return (
    <ListStates list={subscriptions} resetKey={undefined} empty={<Groups groups={groups} subscriptions={[]} />}>
      {(rows) => <Groups groups={groups} subscriptions={rows} />}
    </ListStates>
  );
}

/** Saves pending changes when the page, the tab or the app is left. */
function useSaveOnLeaving() {
  // Covers three ways of leaving. Hiding the tab or app calls `saveAll`, unloading the page calls
  // `saveAllAtOnce`, and moving to another page, or closing the panel, runs the cleanup. The empty
  // dependency list matters: with dependencies, the cleanup would also save in the middle of
  // editing.
  useEffect(() => {
    // The event also fires when the page becomes visible again, hence the check.
    const saveIfHidden = () => document.visibilityState === 'hidden' && void saveAll();
    document.addEventListener('visibilitychange', saveIfHidden);
    addEventListener('beforeunload', saveAllAtOnce);
    return () => {
      // Removing works only with the very function that was added, so `saveIfHidden` has to be a
      // constant within the effect.
      document.removeEventListener('visibilitychange', saveIfHidden);
      removeEventListener('beforeunload', saveAllAtOnce);
      void saveAll();
    };
  }, []);
}

interface GroupsProps {
  groups: readonly NotificationGroup[];
  subscriptions: readonly NotificationSubscriptionRow[];
}

/**
 * Joins the fixed kinds with the stored rows by type. A kind without a row gets an undefined
 * `subscription`, so the item has to cope with that.
 */
function Groups({ groups, subscriptions }: GroupsProps) {
  const t = useText();
  const permissions = useStore('notificationPermissions', null);
  // One permission state serves the whole list: the notice at the top and the switches call the
  // same `allow`, so switching on a kind can change what the notice shows. `isAnyKindOn` looks at
  // all subscriptions, even those of kinds that these groups leave out.
  const [permission, allow] = usePushPermission();
  return (
    <div className={styles.groups} data-single={groups.length === 1 || undefined}>
      <PushNotices
        permission={permission}
        isAnyKindOn={subscriptions.some(({ isActive }) => isActive)}
        onAllow={allow}
      />
      {groups.map(({ heading, kinds }) => (
        <Panel key={heading} title={heading && t(heading)} padded={false} className={styles.group}>
          {kinds.map((kind) => (
            <div key={kind.type} className={styles.item}>
              <NotificationItem
                kind={kind}
                subscription={subscriptions.find(({ type }) => type === kind.type)}
                permissions={permissions}
                onSwitchedOn={allow}
              />
            </div>
          ))}
        </Panel>
      ))}
    </div>
  );
}
