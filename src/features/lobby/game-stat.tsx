// `GameStat` is a count out of a limit, with a bar that fills. A game without a limit shows "∞".
import type { CSSProperties, ReactNode } from 'react';
import { useFormat, useText } from '../../l10n';
import { Icon, type IconName } from '../../ui/kit/icon';
import styles from './game-stat.module.css';
import type { ListedGame } from './listed-game';

interface GameStatProps {
  icon: IconName;
  label: string;
  value: number;
  limit: number | null;
  /** From 0 to 1: where the user stands, in place of how much is taken. */
  place?: number;
  isOnPodium?: boolean;
}

export function GameStat({ icon, label, value, limit, place, isOnPodium }: GameStatProps) {
  const { formatDecimal } = useFormat();
  const bar = place ?? (limit ? Math.min(value / limit, 1) : 0);
  return (
    <div className={styles.stat} title={label} data-podium={isOnPodium || undefined}>
      <Icon name={icon} size={14} label={label} />
      <b>{formatDecimal(value)}</b> / {limit === null ? '∞' : formatDecimal(limit)}
      <span
        className={styles.bar}
        data-kind={place === undefined ? 'share' : 'place'}
        style={{ '--at': bar } as CSSProperties}
      />
    </div>
  );
}

const iconOf = ({ type }: ListedGame): IconName => (type === 'contest' ? 'lineups' : 'teams');

/** Who has entered; once it has started, where the user stands among them. */
export function EntrantsStat({ game }: { game: ListedGame }): ReactNode {
  const t = useText();
  const { userEntriesCount = 0, userTopRank, rostersCount, rostersLimit, status } = game;
  if (!userEntriesCount || status !== 'started')
    return <GameStat icon="entrants" label={t('totalEntries')} value={rostersCount} limit={rostersLimit} />;
  const rank = Math.max(userTopRank ?? 0, 0);
  return (
    <GameStat
      icon="rank"
      label={t('rank')}
      value={rank}
      limit={rostersCount}
      place={rank && rostersCount > 1 ? (rostersCount - rank) / (rostersCount - 1) : Number(rank === 1)}
      isOnPodium={rank > 0 && rank <= (rostersCount < 3 ? 1 : 3)}
    />
  );
}

export function OwnEntriesStat({ game }: { game: ListedGame }) {
  const t = useText();
  return (
    <GameStat icon={iconOf(game)} label={t('myEntries')} value={game.userEntriesCount ?? 0} limit={game.entriesLimit} />
  );
}
