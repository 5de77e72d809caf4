// Why push messages don't reach the user here, and what to do about it: `<PushNotices … />`.
import { useCallback, useEffect, useState } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { allowPushMessages, pushPermission } from '../../foundation/push-messages';
import { useSeasonScope } from '../../foundation/season/scope';
import { operate, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { followPushPermission, hasPushService } from '../../platform/push';
import { forAllTabs } from '../../platform/storage';
import { isSignedOut } from '../../shared/errors';
import { ActionButton } from '../../ui/kit/action-button';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { showSnackMessage } from '../../ui/kit/snacks';
import styles from './notifications.module.css';

/** The current permission, and a function that asks the user for it. */
export function usePushPermission() {
  const [permission, setPermission] = useState(pushPermission);
  const updatePermission = useCallback(() => setPermission(pushPermission()), []);
  useEffect(() => followPushPermission(updatePermission), [updatePermission]);
  const allow = useCallback(() => allowPushMessages().then(updatePermission), [updatePermission]);
  return [permission, allow] as const;
}

interface PushNoticesProps {
  permission: ReturnType<typeof pushPermission>;
  isAnyKindOn: boolean;
  onAllow: () => unknown;
}

export function PushNotices({ permission, isAnyKindOn, onAllow }: PushNoticesProps) {
  const t = useText();
  if (permission === 'granted') return <SwitchedOffNotice />;
  if (permission === 'unavailable') {
    const advice = hasPushService(appSettings) ? ` ${t('pushOnIPhone')}` : '';
    return <InfoBox>{t('pushUnavailable') + advice}</InfoBox>;
  }
  if (permission === 'denied')
    return (
      // Screen readers read it at once: the user may just have switched on messages, and expect them.
      <div role="alert">
        <InfoBox tone="warning">{t('pushRefused')}</InfoBox>
      </div>
    );
  return isAnyKindOn && <PushNotice text={t('pushNotAllowedYet')} onAllow={onAllow} />;
}

const CLOSED = 'push-offer-closed';

/** The notice for the page with the user's teams: users who are content with the default settings never open those. */
export function PushOffer() {
  const t = useText();
  const [permission, allow] = usePushPermission();
  const [isClosed, setClosed] = useState(() => forAllTabs.findText(CLOSED) !== undefined);
  const isOpen = permission === 'default' && !isClosed;
  const scope = useSeasonScope();
  const subscriptions = useStore('notificationSubscriptions', isOpen ? scope : undefined);
  if (!subscriptions.rows.some(({ isActive }) => isActive)) return null;
  const close = () => {
    forAllTabs.keepText(CLOSED, 'true'); // not among the user's settings: each device needs its own permission
    setClosed(true);
  };
  const ask = async () => {
    await allow();
    if (pushPermission() === 'denied') showSnackMessage(t('pushRefused'), 'failure'); // the notice disappears as if it had worked
  };
  return (
    <div className={styles.offer}>
      <PushNotice text={t('pushNotAllowedYet')} onAllow={ask} onClose={close} />
    </div>
  );
}

const gameUuid = appSettings.find('uuid', 'text');

/** If the account service has ended its session, ends the game's, too: the user signs in again, and comes back. */
const endSessionIfSignedOut = (saving: Promise<unknown>) =>
  saving.catch((error: unknown) => {
    if (!isSignedOut(error)) throw error;
    return operate('endSession', null);
  });

/** The settings of the account can stop all messages, for the game or for this device. */
function SwitchedOffNotice() {
  const t = useText();
  const game = useStore('notificationActivations', null).rows.find(({ appUuid }) => appUuid === gameUuid);
  const device = useStore('devices', null).rows.find(({ isCurrent }) => isCurrent);
  if (game?.isActive === false)
    return (
      <PushNotice
        text={t('gameSilenced')}
        onAllow={() => endSessionIfSignedOut(operate('setNotificationActivation', { ...game, isActive: true }))}
      />
    );
  if (device?.canReceiveNotifications === false)
    return (
      <PushNotice
        text={t('deviceSilenced')}
        onAllow={() => endSessionIfSignedOut(operate('saveDevice', { id: device.id, canReceiveNotifications: true }))}
      />
    );
  return null;
}

interface PushNoticeProps {
  text: string;
  onAllow: () => unknown;
  onClose?: () => void;
}

function PushNotice({ text, onAllow, onClose }: PushNoticeProps) {
  const t = useText();
  return (
    <InfoBox tone="warning">
      <div className={styles.ask}>
        {text}
        <ActionButton kind="outlined" variant="dark" label={t('allowPush')} onAction={onAllow} />
        {onClose && <KitButton kind="text" variant="dark" label={t('close')} onPress={onClose} />}
      </div>
    </InfoBox>
  );
}
