// `GamePeriods` shows a game's periods (one, from one to another, or some of a season), and when an upcoming game starts.
import { type AppText, type Formats, useFormat, useText } from '../../l10n';
import type { Game } from '../../models/game';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { classNames } from './class-names';
import { GamePeriodLabel } from './game-period-label';
import styles from './game-periods.module.css';

type NamedPeriod = Pick<GamePeriod, 'id' | 'name' | 'shortName'>;

interface GamePeriodsProps {
  game: Pick<Game, 'gamePeriodIds' | 'status'> & {
    /**
     * Null leaves nothing to name, so the component then renders an empty paragraph with the same
     * classes.
     */
    startGamePeriod: (NamedPeriod & Pick<GamePeriod, 'state' | 'isCancelled' | 'startsAt'>) | null;
    endGamePeriod: NamedPeriod | null;
    chosenPeriods: readonly (Omit<NamedPeriod, 'id'> & Pick<GamePeriod, 'order'>)[];
  };
  season: Pick<Season, 'gamePeriodId' | 'isUnlocking'> | undefined;
  className?: string;
}

export function GamePeriods({ game, season, className }: GamePeriodsProps) {
  const t = useText();
  const format = useFormat();
  const { startGamePeriod: start, endGamePeriod: end, gamePeriodIds, chosenPeriods, status } = game;
  const line = classNames(styles.periods, className);
  if (!start) return <p className={line} />;
  // One of these is enough: no end, an end equal to the start, or a single period id. When it is
  // false, `end` is known to be set, which the range below relies on.
  const isSinglePeriod = !end || end.id === start.id || gamePeriodIds.length === 1;
  // Compares each order with the one before it, so the list must be ascending. Orders 3, 4, 6 have
  // a gap, as 6 is not 4 + 1; 3, 4, 5 have none. An empty list has none either, and is shown as a
  // range from start to end.
  const hasGaps = chosenPeriods.some(
    ({ order }, index) => index > 0 && order !== (chosenPeriods[index - 1]?.order ?? 0) + 1,
  );
  const periods = isSinglePeriod
    ? start.name
    : hasGaps
      ? formatPeriodNames(chosenPeriods, t, format)
      : shortName(start) + t('toSeparator') + shortName(end);
  return (
    <p className={line}>
      {status === 'upcoming' && <GamePeriodLabel period={start} season={season} icon="startTime" iconSize={13} />}
      <span>{periods}</span>
    </p>
  );
}

/**
 * Falls back only on null or undefined, so an empty short name stays empty.
 */
export const shortName = ({ name, shortName }: Omit<NamedPeriod, 'id'>) => shortName ?? name ?? '';

const MAX_NAMES = 3;

/** "HOL, BRA and COS", or "HOL, BRA and 3 more". */
export function formatPeriodNames(periods: readonly Omit<NamedPeriod, 'id'>[], t: AppText, { formatNames }: Formats) {
  const names = periods.map(shortName);
  // Three names are written out in full. Four become two names and a count of 4 - 2 = 2, so the
  // count is never 1.
  if (names.length <= MAX_NAMES) return formatNames(names);
  return t('andMore', { names: names.slice(0, 2).join(', '), count: names.length - 2 });
}
