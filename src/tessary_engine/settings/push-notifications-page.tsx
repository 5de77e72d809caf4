// Which of the service's games may send the user push messages.
import { ListStates } from '../../foundation/season/list-states';
import { operate, useStore } from '../../foundation/store/use-store';
import { useAccountText, useText } from '../../l10n';
import { Panel } from '../../ui/kit/panel';
import { Switch } from '../../ui/kit/switch';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import styles from './settings.module.css';

export function PushNotificationsPage() {
  // The page title comes from the app's texts, the rest from those of the account.
  const [t, app] = [useAccountText(), useText()];
  // Rows are keyed by appUuid and show isActive from this list, with no local copy. A change sends
  // the whole activation with isActive replaced, unlike the devices page, which sends just the id
  // and the new value. A field added to the activation therefore travels with the operation as
  // well.
  const activations = useStore('notificationActivations', null);
  return (
    <PageScaffold title={app('pushNotifications')}>
      <div className={styles.page}>
        <p className={styles.about}>{t('applicationsAbout')}</p>
        <Panel title={t('applications')} padded={false}>
          <ListStates list={activations} resetKey={undefined} className={styles.switches}>
            {(rows) =>
              rows.map((activation) => (
                <Switch
                  key={activation.appUuid}
                  label={activation.appName}
                  selected={activation.isActive}
                  onChange={(isActive) => operate('setNotificationActivation', { ...activation, isActive })}
                />
              ))
            }
          </ListStates>
        </Panel>
      </div>
    </PageScaffold>
  );
}
