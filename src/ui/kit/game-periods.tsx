// `GamePeriods` tells when a game starts, and what it is about: one game period, or from one to another.
import { useText } from '../../l10n';
import type { Game } from '../../models/game';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { classNames } from './class-names';
import { GamePeriodLabel } from './game-period-label';
import styles from './game-periods.module.css';

type NamedPeriod = Pick<GamePeriod, 'id' | 'name' | 'shortName'>;

interface GamePeriodsProps {
  game: Pick<Game, 'gamePeriodIds' | 'status'> & {
    startGamePeriod: (NamedPeriod & Pick<GamePeriod, 'state' | 'isCancelled' | 'startsAt'>) | null;
    endGamePeriod: NamedPeriod | null;
  };
  season: Pick<Season, 'gamePeriodId' | 'isUnlocking'> | undefined;
  className?: string;
}

export function GamePeriods({ game, season, className }: GamePeriodsProps) {
  const t = useText();
  const { startGamePeriod: start, endGamePeriod: end, gamePeriodIds, status } = game;
  const line = classNames(styles.periods, className);
  if (!start) return <p className={line} />;
  const isOne = !end || end.id === start.id || gamePeriodIds.length === 1;
  const range = isOne ? start.name : shortOf(start) + t('toSeparator') + shortOf(end);
  return (
    <p className={line}>
      {status === 'upcoming' && <GamePeriodLabel period={start} season={season} icon="startTime" iconSize={13} />}
      <span>{range}</span>
    </p>
  );
}

/** Two whole names don't fit into a card. */
const shortOf = ({ name, shortName }: Pick<GamePeriod, 'name' | 'shortName'>) => shortName ?? name ?? '';
