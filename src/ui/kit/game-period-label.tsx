// `GamePeriodLabel` shows the status of a game period: live, cancelled, results, or the day on which it starts.
import { useFormat, useKitText, useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { gamePeriodStatus } from '../../shared/game-period-status';
import { classNames } from './class-names';
import styles from './game-period-label.module.css';
import { Icon, type IconName } from './icon';
import { LiveDot } from './live-dot';
import { Skeleton } from './skeleton';

interface GamePeriodLabelProps {
  /** Undefined while it is loading. */
  period: Pick<GamePeriod, 'id' | 'state' | 'isCancelled' | 'startsAt'> | undefined;
  /**
   * May be undefined, and is then handed to `gamePeriodStatus` as it is; unlike a missing period,
   * it causes no skeleton.
   */
  season: Pick<Season, 'gamePeriodId' | 'isUnlocking'> | undefined;
  /** Shown before the start day. */
  icon?: IconName;
  iconSize?: number;
  className?: string;
}

export function GamePeriodLabel({ period, season, icon = 'upcoming', iconSize = 16, className }: GamePeriodLabelProps) {
  // The hooks run before the early returns below, because React needs the same hooks in the same
  // order on each render, with or without a period.
  const t = useText();
  const kit = useKitText();
  const { formatDate } = useFormat();
  if (!period) return <Skeleton width={100} height={14} />;
  if (period.id === 'overall') return null;

  const status = gamePeriodStatus(period, season);
  const { startsAt } = period;
  // All four texts are built whatever the status, so even a live period without `startsAt` gets
  // here, and the check keeps `formatDate` from receiving an empty date.
  const words = {
    live: t('live'),
    cancelled: kit('cancelled'),
    results: kit('results'),
    upcoming: startsAt ? formatDate('day', startsAt) : kit('toBeConfirmed'),
  };
  // Has no `live` entry: the markup tests for `live` first, which narrows `status` to these three
  // keys.
  const icons = { cancelled: 'close', results: 'check', upcoming: icon } as const;
  return (
    <span className={classNames(styles.label, className)} data-status={status}>
      {status === 'live' ? <LiveDot /> : <Icon name={icons[status]} size={iconSize} />}
      {words[status]}
    </span>
  );
}
