// Notices about a season: `DynamicPricingLaunchCard` counts down to the day from which prices move, `SeasonFinishedMessage` says
// that it is over and when to come back.

import { type ReactNode, useEffect, useState } from 'react';
import { useCompetition, useSeason } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useFormat, useText } from '../../l10n';
import type { Season } from '../../models/season';
import { now } from '../../shared/clock';
import { pricingLaunchOf } from '../../shared/game-period-status';
import { DeadlineCountdown } from '../kit/countdown';
import styles from './season-notices.module.css';

/** Until prices begin to move, a countdown that replaces the controls for teams of the second game period. Else undefined. */
export function useLaunchCountdown(period: Parameters<typeof pricingLaunchOf>[0]): ReactNode {
  const [, setLaunchedAt] = useState<Date>(); // renders again at the launch
  const launch = pricingLaunchOf(period, useSeason());
  if (!launch || launch.isOver) return undefined;
  return <DynamicPricingLaunchCard launchesAt={launch.at} onLaunch={() => setLaunchedAt(launch.at)} />;
}

/** A timer may fire this much too early, in milliseconds. */
const TIMER_MARGIN_MS = 20;

export function DynamicPricingLaunchCard({ launchesAt, onLaunch }: { launchesAt: Date; onLaunch?: () => void }) {
  const t = useText();
  const time = launchesAt.getTime();
  const [finishedCountdown, setFinishedCountdown] = useState<number>();
  useEffect(() => {
    // The countdown finishes up to a second before the launch.
    const timer =
      finishedCountdown === time ? setTimeout(() => onLaunch?.(), time - now() + TIMER_MARGIN_MS) : undefined;
    return () => clearTimeout(timer);
  }, [finishedCountdown, time, onLaunch]);
  const { formatDate, formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  return (
    <div className={styles.launch}>
      <p className={styles.title}>
        {t('dynamicPricingLaunches')}
        <br />
        {formatDate('launch', launchesAt)}
      </p>
      <DeadlineCountdown target={launchesAt} onFinished={() => setFinishedCountdown(time)} />
      <p className={styles.later}>{t('secondPeriodOpensLater', { period: formatNoun(gamePeriodWord) })}</p>
    </div>
  );
}

/** "2026" and "2027"; for a season that began in an earlier year than this one, "2025/2026" and "2026/2027". */
export function seasonLabels(name: string, thisYear: number): [season: string, next: string] {
  const year = Number.parseInt(name, 10);
  if (Number.isNaN(year)) return [name, String(thisYear + 1)];
  return year === thisYear ? [String(year), String(year + 1)] : [`${year}/${thisYear}`, `${thisYear}/${thisYear + 1}`];
}

/** For an earlier season, leaves out when the next one begins: it is already there. */
export function SeasonFinishedMessage({ season }: { season: Pick<Season, 'name' | 'uuid'> }) {
  const t = useText();
  const competition = useCompetition();
  const isEarlier = competition !== undefined && competition.seasons[0] !== season.uuid;
  const [number, nextNumber] = seasonLabels(season.name, new Date(now()).getFullYear());
  const periodName = competition?.name ?? '';
  const [seasonIsOverText] = t('periodFinishedCheckBack', { periodName, number: season.name, nextNumber }).split('\n');
  return (
    <p className={styles.finished}>
      {isEarlier ? seasonIsOverText : t('periodFinishedCheckBack', { periodName, number, nextNumber })}
    </p>
  );
}
