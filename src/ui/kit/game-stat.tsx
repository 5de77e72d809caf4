// `GameStat` is a count out of a limit, with a bar that fills; without a limit it shows "∞". `EntrantsStat` and `OwnEntriesStat`
// show the entries of a game.
import type { CSSProperties } from 'react';
import { useFormat, useText } from '../../l10n';
import type { Game } from '../../models/game';
import type { GamePeriod } from '../../models/game-period';
import { isOnPodium, relativeRank, rosterTypeOf } from '../../shared/games';
import styles from './game-stat.module.css';
import { Icon, type IconName } from './icon';

interface GameStatProps {
  icon: IconName;
  label: string;
  value: number;
  limit: number | null;
  /** The user's rank, from 0 for the last to 1 for the first: the bar shows it instead of the count. */
  standing?: number;
  isOnPodium?: boolean;
}

export function GameStat({ icon, label, value, limit, standing, isOnPodium }: GameStatProps) {
  const { formatDecimal } = useFormat();
  const bar = standing ?? (limit ? Math.min(value / limit, 1) : 0);
  return (
    <div className={styles.stat} title={label} data-podium={isOnPodium || undefined}>
      <Icon name={icon} size={14} label={label} />
      <b>{formatDecimal(value)}</b> / {limit === null ? '∞' : formatDecimal(limit)}
      <span
        className={styles.bar}
        data-kind={standing === undefined ? 'share' : 'standing'}
        style={{ '--at': bar } as CSSProperties}
      />
    </div>
  );
}

type CountedGame = Pick<
  Game,
  'type' | 'format' | 'status' | 'rostersCount' | 'rostersLimit' | 'entriesLimit' | 'isInPlay'
> & {
  /** The user's entries; undefined where they aren't known. */
  userEntriesCount?: number;
  userTopRank?: number | null;
  startGamePeriod?: Pick<GamePeriod, 'isShortTerm'> | null;
};

/** For a user in a running game, or ranked in an in-play game, their rank; else the number of entries. */
export function EntrantsStat({ game }: { game: CountedGame }) {
  const t = useText();
  const { userEntriesCount = 0, userTopRank, rostersCount, rostersLimit, status, isInPlay } = game;
  const rank = Math.max(userTopRank ?? 0, 0);
  const hasStanding = status === 'started' || (isInPlay && rank > 0);
  if (!userEntriesCount || !hasStanding)
    return <GameStat icon="entrants" label={t('totalEntries')} value={rostersCount} limit={rostersLimit} />;
  return (
    <GameStat
      icon="rank"
      label={t('rank')}
      value={rank}
      limit={rostersCount}
      standing={relativeRank(rank, rostersCount)}
      isOnPodium={isOnPodium(rank, rostersCount)}
    />
  );
}

function entryIcon(game: CountedGame): IconName {
  if (game.format === 'pickem') return 'picks';
  if (game.format === 'predictor') return 'predictions';
  return `${rosterTypeOf(game)}s`;
}

export function OwnEntriesStat({ game }: { game: CountedGame }) {
  const t = useText();
  const { userEntriesCount = 0, entriesLimit } = game;
  return <GameStat icon={entryIcon(game)} label={t('myEntries')} value={userEntriesCount} limit={entriesLimit} />;
}
