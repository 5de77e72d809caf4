// One kind of messages: a switch and, while it is on, how often they are sent. Without the permission, a link to the subscriptions.

import { openSitePage } from '../../foundation/navigation/open-site-page';
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import type { StoreList } from '../../foundation/store/use-store';
import { useKitText, useText } from '../../l10n';
import type { NotificationSubscriptionRow } from '../../models/notification';
import type { SubscriptionChange } from '../../shared/notifications';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { showNotSaved } from '../../ui/kit/show-not-saved';
import { Switch } from '../../ui/kit/switch';
import { DailyLimit, Thresholds } from './item-details';
import type { NotificationKind } from './notification-kinds';
import styles from './notifications.module.css';
import { countThresholds } from './thresholds';
import { queueChange, saveNow, saveSoon, useWithUnsavedChanges } from './unsaved-changes';

interface NotificationItemProps {
  kind: NotificationKind;
  /** If undefined, the switch is disabled. */
  subscription: NotificationSubscriptionRow | undefined;
  /** One row with all names, once loaded. */
  permissions: StoreList<{ names: readonly string[] }>;
  /**
   * Called before the change is queued, and only for switching on, not for switching off.
   */
  onSwitchedOn: () => void;
}

/**
 * Shows the stored subscription with the unsaved changes laid over it, so a control follows the
 * user before anything has been sent. Every change goes through `queue`; `switchTo` and `save`
 * then decide when it is sent.
 */
export function NotificationItem({ kind, subscription, permissions, onSwitchedOn }: NotificationItemProps) {
  const [t, kit, season] = [useText(), useKitText(), useSeasonScope()];
  const [title, detail] = [t(kind.title), t(kind.about)];
  const form = useWithUnsavedChanges(subscription);
  const [grantedPermissions] = permissions.rows;
  // Until the permissions have loaded, `grantedPermissions` is undefined and the kind is shown as
  // a normal item. Only a loaded list without this kind's name leads to the premium notice. The
  // return has to stay below the hooks, which must run in the same order on each render.
  if (kind.needsPermission && grantedPermissions && !grantedPermissions.names.includes(kind.type))
    return <PremiumItem icon={kind.icon} title={title} detail={detail} />;

  const isOn = form?.isActive ?? false;
  // Undefined until both the season and the subscription are there. The switch is disabled then,
  // and `queue` and the saves do nothing. It holds the season's fields and the id but not the
  // settings, which reach a save only as queued changes.
  const target = season && form && { ...season, id: form.id };
  const queue = (change: SubscriptionChange) =>
    target && queueChange(target, change, (error) => showNotSaved(error, kit, title));
  // Sends without the delay of `saveSoon`. `queueChange` merges into what is still unsent for this
  // subscription, so a limit changed just before goes out in the same save.
  const switchTo = (isActive: boolean) => {
    if (isActive) onSwitchedOn();
    queue({ isActive });
    if (target) saveNow(target);
  };
  // Starts the delay again on each call. The sliders queue while they are dragged and call this
  // only at the end, so one drag leads to one save.
  const save = () => target && saveSoon(target);
  return (
    <>
      <Switch icon={kind.icon} label={title} detail={detail} enabled={!!target} selected={isOn} onChange={switchTo} />
      {form && kind.hasDailyLimit && (
        <fieldset className={styles.details} aria-label={title} data-open={isOn || undefined} inert={!isOn}>
          <div>
            {kind.hasThresholds && (
              <ListStates list={permissions} resetKey={undefined} className={styles.thresholds}>
                {([{ names } = { names: [] }]) => (
                  <Thresholds
                    data={form.data}
                    count={countThresholds(names)}
                    onChange={(data) => queue({ data })}
                    onChangeEnd={save}
                  />
                )}
              </ListStates>
            )}
            <DailyLimit
              limit={form.limitPerDay}
              description={kind.hasThresholds ? t('dailyLimitAbout') : undefined}
              onChange={(limitPerDay) => {
                // Has to come before `save`: `queueChange` clears the subscription's timer, so in
                // the reverse order it would cancel the save that was just planned, and the limit
                // would wait for the next save or for leaving the page.
                queue({ limitPerDay });
                save();
              }}
            />
          </div>
        </fieldset>
      )}
    </>
  );
}

/**
 * Takes the place of the whole item, so there is neither a switch nor a limit to change here, only
 * the way to the subscriptions.
 */
function PremiumItem({ icon, title, detail }: Pick<NotificationKind, 'icon'> & { title: string; detail: string }) {
  const t = useText();
  return (
    <div className={styles.premium}>
      <Icon name={icon} size={20} />
      <div>
        {title}
        <p>{detail}</p>
      </div>
      <KitButton size="sm" label={t('goPremium')} onPress={() => openSitePage('subscriptions')} />
    </div>
  );
}
