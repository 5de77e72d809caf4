// What the game tells the user about by push messages, and how often.
import { useCallback, useEffect, useState } from 'react';
import { ListStates } from '../../foundation/list-states';
import { useKeptSeason } from '../../foundation/page-season';
import { allowPushMessages, pushPermission } from '../../foundation/push-messages';
import { useCompetition } from '../../foundation/scope';
import { useModel, useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import type { NotificationSubscriptionRow } from '../../models/notification';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { Panel } from '../../ui/kit/panel';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { NotificationItem } from './notification-item';
import { type NotificationGroup, notificationGroups, portfolioKinds } from './notification-kinds';
import styles from './notifications.module.css';
import { saveAll, saveAllAtOnce } from './unsaved-changes';

/**
 * Shares `Settings` with `PortfolioNotifications`, which passes only the portfolio's kinds. The
 * line about the competition is left out as long as there is none.
 */
export function PushNotificationsPage() {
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

/** What concerns the portfolio, to be opened over it. */
export const PortfolioNotifications = () => (
  <ModalPanel title={useText()('portfolioNotificationSettings')} padded={false} height="auto">
    <Settings groups={[{ kinds: portfolioKinds }]} />
  </ModalPanel>
);

/**
 * An empty list isn't treated as an error or a blank page: `Groups` gets no subscriptions then and
 * still lists all kinds of its groups, each without a subscription to change.
 */
function Settings({ groups }: Pick<GroupsProps, 'groups'>) {
  const subscriptions = useStore('notificationSubscriptions', useKeptSeason());
  useSaveOnLeaving();
  return (
    <ListStates list={subscriptions} about={undefined} empty={<Groups groups={groups} subscriptions={[]} />}>
      {(rows) => <Groups groups={groups} subscriptions={rows} />}
    </ListStates>
  );
}

/** Nobody who changes something and goes loses it, wherever they go. */
function useSaveOnLeaving() {
  // Covers three ways to leave: the page gets hidden, the document is unloaded, or the component
  // is removed. The handlers use only functions of the module and no props or state, so
  // registering them once per mount is enough.
  useEffect(() => {
    // The event also fires when the page becomes visible again, hence the check. Saves sent while
    // the page is hidden count as urgent in `send`.
    const saveIfHidden = () => document.visibilityState === 'hidden' && saveAll();
    document.addEventListener('visibilitychange', saveIfHidden);
    // `saveAll` would queue each save behind the previous one of the same subscription, and the
    // document may be gone by then. `saveAllAtOnce` sends without waiting.
    addEventListener('beforeunload', saveAllAtOnce);
    return () => {
      document.removeEventListener('visibilitychange', saveIfHidden);
      removeEventListener('beforeunload', saveAllAtOnce);
      // Going to another page of the app fires neither event, so the cleanup saves as well. The
      // unsaved changes and the chain of saves live outside the component and outlast it.
      saveAll();
    };
  }, []);
}

interface GroupsProps {
  groups: readonly NotificationGroup[];
  subscriptions: readonly NotificationSubscriptionRow[];
}

/**
 * Joins the fixed list of kinds with the user's subscriptions by `type`. The list of kinds sets
 * the order and what is shown: a subscription of an unlisted kind doesn't appear, and a kind
 * without a subscription gets undefined.
 */
function Groups({ groups, subscriptions }: GroupsProps) {
  const t = useText();
  const permissions = useModel('notificationPermissions', null).model?.names;
  const [permission, allow] = usePushPermission();
  // `isWanted` goes by the subscriptions passed in, not by changes that are still unsaved.
  return (
    <div className={styles.groups} data-single={groups.length === 1 || undefined}>
      <Reach permission={permission} isWanted={subscriptions.some(({ isActive }) => isActive)} onAllow={allow} />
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

/** Users may change it in the browser's or the phone's settings, and come back. */
function usePushPermission() {
  // The function itself is passed, so React calls it for the first render only; later values come
  // from `look` and `allow`.
  const [permission, setPermission] = useState(pushPermission);
  // Reads the permission on hiding as well as on showing. That does no harm, as setting the same
  // value changes nothing.
  useEffect(() => {
    const look = () => setPermission(pushPermission());
    document.addEventListener('visibilitychange', look);
    return () => document.removeEventListener('visibilitychange', look);
  }, []);
  // The permission is read again once the request has ended, because the user's answer doesn't
  // fire `visibilitychange` by itself. `void` keeps the promise from the callers, which don't wait
  // for it.
  const allow = useCallback(() => void allowPushMessages().then(() => setPermission(pushPermission())), []);
  return [permission, allow] as const;
}

interface ReachProps {
  permission: ReturnType<typeof pushPermission>;
  /** Some kind is on. */
  isWanted: boolean;
  onAllow: () => void;
}

/** Why messages don't reach the user here, and what to do about it. */
function Reach({ permission, isWanted, onAllow }: ReachProps) {
  const t = useText();
  // Someone who hasn't been asked yet and has every kind off misses nothing, so there is no
  // notice. With a single kind on, the same 'default' gets past this line and ends at the notice
  // with the button.
  if (permission === 'granted' || (permission === 'default' && !isWanted)) return null;
  if (permission === 'unavailable') return <InfoBox>{t('pushUnavailable')}</InfoBox>;
  // Shown even if all kinds are off. It has no button, since browsers don't ask again once the
  // user has refused.
  if (permission === 'denied') return <InfoBox tone="warning">{t('pushRefused')}</InfoBox>;
  return (
    <InfoBox tone="warning">
      <div className={styles.ask}>
        {t('pushNotAllowedYet')}
        <KitButton kind="outlined" variant="dark" label={t('allowPush')} onPress={onAllow} />
      </div>
    </InfoBox>
  );
}
