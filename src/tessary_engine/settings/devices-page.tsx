// The user's phones and browsers, and which of them gets push messages.
import { ListStates } from '../../foundation/season/list-states';
import { operate, useStore } from '../../foundation/store/use-store';
import { useAccountText } from '../../l10n';
import { Panel } from '../../ui/kit/panel';
import { EmptyState } from '../../ui/kit/states';
import { Switch } from '../../ui/kit/switch';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import styles from './settings.module.css';

/**
 * Platforms that get the phone icon. A device with any other platform value falls back to the
 * general device icon.
 */
const phones = ['android', 'ios'];

export function ConnectedDevicesPage() {
  const t = useAccountText();
  // The switches keep no state of their own here: each shows canReceiveNotifications from this
  // list. Flipping one sends the device's id with the new value through saveDevice, so a change to
  // the list is what a switch goes by. The id is also the row's key, which ties a switch to its
  // device if the order changes.
  const devices = useStore('devices', null);
  return (
    <PageScaffold title={t('devices')}>
      <div className={styles.page}>
        <Panel title={t('connectedDevices')} padded={false}>
          <ListStates
            list={devices}
            resetKey={undefined}
            className={styles.switches}
            empty={<EmptyState icon="device" title={t('noDevices')} />}
          >
            {(rows) =>
              rows.map((device) => (
                <Switch
                  key={device.id}
                  icon={phones.includes(device.platform) ? 'phone' : 'device'}
                  label={device.name}
                  selected={device.canReceiveNotifications}
                  onChange={(canReceiveNotifications) =>
                    operate('saveDevice', { id: device.id, canReceiveNotifications })
                  }
                />
              ))
            }
          </ListStates>
        </Panel>
      </div>
    </PageScaffold>
  );
}
