// Notices about a season: `DynamicPricingLaunchCard` counts down to the day from which prices move, `SeasonFinishedMessage` says
// that it is over and when to come back.

import { useCompetition } from '../../foundation/scope';
import { useFormat, useText } from '../../l10n';
import { now } from '../../shared/clock';
import { DeadlineCountdown } from '../kit/countdown';
import styles from './season-notices.module.css';

/** `onLaunch` is for who shows it over a page, and then closes it. */
export function DynamicPricingLaunchCard({ launchesAt, onLaunch }: { launchesAt: Date; onLaunch?: () => void }) {
  const t = useText();
  const { formatDate } = useFormat();
  return (
    <div className={styles.launch}>
      <p className={styles.title}>
        {t('dynamicPricingLaunches')}
        <br />
        {formatDate('launch', launchesAt)}
      </p>
      <DeadlineCountdown target={launchesAt} onFinished={onLaunch} />
    </div>
  );
}

/** "2026" and "2027"; for a season that began in an earlier year than this one, "2025/2026" and "2026/2027". */
export function seasonLabels(name: string, thisYear: number): [season: string, next: string] {
  const year = Number.parseInt(name, 10);
  if (Number.isNaN(year)) return [name, String(thisYear + 1)];
  return year === thisYear ? [String(year), String(year + 1)] : [`${year}/${thisYear}`, `${thisYear}/${thisYear + 1}`];
}

export function SeasonFinishedMessage({ season }: { season: { name: string } }) {
  const t = useText();
  const [number, nextNumber] = seasonLabels(season.name, new Date(now()).getFullYear());
  const periodName = useCompetition()?.name ?? '';
  return <p className={styles.finished}>{t('periodFinishedCheckBack', { periodName, number, nextNumber })}</p>;
}
