// Why push messages don't reach the user here, and what to do about it: `<PushNotices … />`.
import { useCallback, useEffect, useState } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { allowPushMessages, pushPermission } from '../../foundation/push-messages';
import { useSeasonScope } from '../../foundation/scope';
import { operate, useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { followPushPermission, hasPushService } from '../../platform/push';
import { forAllTabs } from '../../platform/storage';
import { isSignedOut } from '../../shared/errors';
import { ActionButton } from '../../ui/kit/action-button';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { showSnackMessage } from '../../ui/kit/snacks';
import styles from './notifications.module.css';

/** As it is now, and what asks for it. */
export function usePushPermission() {
  const [permission, setPermission] = useState(pushPermission);
  const updatePermission = useCallback(() => setPermission(pushPermission()), []);
  useEffect(() => followPushPermission(updatePermission), [updatePermission]);
  const allow = useCallback(() => allowPushMessages().then(updatePermission), [updatePermission]);
  return [permission, allow] as const;
}

interface PushNoticesProps {
  permission: ReturnType<typeof pushPermission>;
  /** Some kind is on. */
  isWanted: boolean;
  onAllow: () => unknown;
}

export function PushNotices({ permission, isWanted, onAllow }: PushNoticesProps) {
  const t = useText();
  if (permission === 'granted') return <SwitchedOffNotice />;
  if (permission === 'unavailable') {
    const advice = hasPushService(appSettings) ? ` ${t('pushOnIPhone')}` : '';
    return <InfoBox>{t('pushUnavailable') + advice}</InfoBox>;
  }
  if (permission === 'denied')
    return (
      // Screen readers say it at once: it may follow a switch that seems to have done its work.
      <div role="alert">
        <InfoBox tone="warning">{t('pushRefused')}</InfoBox>
      </div>
    );
  return isWanted && <PushNotice text={t('pushNotAllowedYet')} onAllow={onAllow} />;
}

const CLOSED = 'push-offer-closed';

/** The same where users look after their teams: who is content with what is switched on never comes to the settings. */
export function PushOffer() {
  const t = useText();
  const [permission, allow] = usePushPermission();
  const [isClosed, setClosed] = useState(() => forAllTabs.findText(CLOSED) !== undefined);
  const isOpen = permission === 'default' && !isClosed;
  const scope = useSeasonScope();
  const subscriptions = useStore('notificationSubscriptions', isOpen ? scope : undefined);
  if (!subscriptions.rows.some(({ isActive }) => isActive)) return null;
  const close = () => {
    forAllTabs.keepText(CLOSED, 'true'); // not among the user's settings: another phone has to be allowed by itself
    setClosed(true);
  };
  const ask = async () => {
    await allow();
    if (pushPermission() === 'denied') showSnackMessage(t('pushRefused'), 'failure'); // the box has gone, as if it had worked
  };
  return (
    <div className={styles.offer}>
      <PushNotice text={t('pushNotAllowedYet')} onAllow={ask} onClose={close} />
    </div>
  );
}

const thisGame = appSettings.find('uuid', 'text');

/** The account service may have forgotten its user while the game goes on. Who needs it then logs in again, and comes back. */
const changeAccount = (saving: Promise<unknown>) =>
  saving.catch((error: unknown) => {
    if (!isSignedOut(error)) throw error;
    return operate('endSession', null);
  });

/** What users have switched off in their account stops all kinds of messages. */
function SwitchedOffNotice() {
  const t = useText();
  const game = useStore('notificationActivations', null).rows.find(({ appUuid }) => appUuid === thisGame);
  const device = useStore('devices', null).rows.find(({ isCurrent }) => isCurrent);
  if (game?.isActive === false)
    return (
      <PushNotice
        text={t('gameSilenced')}
        onAllow={() => changeAccount(operate('setNotificationActivation', { ...game, isActive: true }))}
      />
    );
  if (device?.canReceiveNotifications === false)
    return (
      <PushNotice
        text={t('deviceSilenced')}
        onAllow={() => changeAccount(operate('saveDevice', { id: device.id, canReceiveNotifications: true }))}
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
