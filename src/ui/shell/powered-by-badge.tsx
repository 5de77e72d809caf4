// `PoweredByBadge` names the maker if the app is made for another company.

import { appSettings } from '../../foundation/app-settings';
import { useText } from '../../l10n';
import { MakerLogo } from './logos';
import styles from './powered-by-badge.module.css';

const isShown = appSettings.isOptionEnabled('poweredBy') && !appSettings.isOptionEnabled('isHalvix');

export function PoweredByBadge({ isVertical }: { isVertical?: boolean }) {
  const t = useText();
  if (!isShown) return null;
  return (
    <p className={styles.badge} data-vertical={isVertical || undefined}>
      {t('poweredBy')}
      <MakerLogo width={50} />
    </p>
  );
}
