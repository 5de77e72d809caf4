// Two notices on dynamic pricing: the first says why teams can't be changed before the launch, the second what it means, once after it.
import { appSettings } from '../../foundation/app-settings';
import { showModalOnce } from '../../foundation/settings';
import { useText } from '../../l10n';
import type { Season } from '../../models/season';
import { logEvent } from '../../platform/analytics';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { openLink } from '../../ui/kit/open-link';
import { showAppModal, useCloseOverlay } from '../../ui/kit/overlays';
import { DynamicPricingLaunchCard } from '../../ui/shell/season-notices';
import styles from './dynamic-pricing-notices.module.css';

/**
 * Both fields go into the key that `showLaunchOnce` builds, so the same season of two competitions
 * counts as two.
 */
type SeasonRef = Pick<Season, 'competitionUuid' | 'uuid'>;

/** Counts down to the launch. If the user waits for it, `showLaunchOnce` follows. */
export async function showLaunchSoon(launchesAt: Date, season: SeasonRef) {
  // Only `onLaunch` closes this dialog with true. With a falsy result the function ends here, so a
  // user who leaves before the launch doesn't get the second notice from this call.
  const hasLaunched = await showAppModal<boolean>((close) => (
    <LaunchSoon launchesAt={launchesAt} onLaunch={() => close(true)} />
  ));
  if (hasLaunched) await showLaunchOnce(season);
}

/** Explains dynamic pricing, once a season. */
export const showLaunchOnce = ({ competitionUuid, uuid }: SeasonRef) =>
  showModalOnce(`dynamic_price_launched:${competitionUuid}:${uuid}`, () => <Launched />);

/**
 * Shared by both notices because the second can directly follow the first: the panel then keeps
 * its width, while its height fits the content.
 */
const panelSize = { height: 'auto', width: 480, fullScreen: false } as const;

function LaunchSoon({ launchesAt, onLaunch }: { launchesAt: Date; onLaunch: () => void }) {
  const t = useText();
  return (
    <ModalPanel title={t('dynamicPricing')} {...panelSize}>
      <DynamicPricingLaunchCard launchesAt={launchesAt} onLaunch={onLaunch} />
    </ModalPanel>
  );
}

function Launched() {
  const t = useText();
  // May be undefined, so the call below uses `?.`.
  const close = useCloseOverlay();
  const learnMore = () => {
    // Read at the press, not while rendering, so the link follows the setting's current value. The
    // logged event and the opened page share this one `target` and can't differ.
    const target = `${appSettings.get('website', 'text', '')}/dynamic-pricing`;
    const item = { item_id: 'dynamic-pricing', item_name: 'Dynamic Pricing', item_category: 'halvix' };
    logEvent('open_external_url', { content_type: 'app', ...item, target });
    openLink(target, { inAppBrowser: true });
    // Closes last, once the event is logged and the page was asked to open.
    close?.();
  };
  const footer = <KitButton label={t('knowMoreDynamicPricing')} expanded onPress={learnMore} />;
  return (
    <ModalPanel title={t('dynamicPricing')} {...panelSize} footer={footer}>
      <div className={styles.launched}>
        <Icon name="dynamicPricing" size={32} />
        <h3 className={styles.title}>{t('dynamicPricingNowLive')}</h3>
        <p>{t('dynamicPricingMeaning')}</p>
      </div>
    </ModalPanel>
  );
}
