// All that was done with a team, the latest first: players who went and came, boosters that were played.
import { useSeason, useSeasonScope } from '../../foundation/scope';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { Skeleton } from '../../ui/kit/skeleton';
import { EmptyState, ErrorState } from '../../ui/kit/states';
import { ActivityCard } from './activity-card';
import styles from './activity-log.module.css';
import { RosterKestrum, yesNo } from './hub-figures';
import type { HubPanelProps } from './hub-panel';

export const ActivityLogTab = ({ period, roster }: HubPanelProps) => (
  <div className={styles.log}>
    <Header roster={roster} />
    <Activities roster={roster} period={period} />
  </div>
);

function Header({ roster }: Pick<HubPanelProps, 'roster'>) {
  const t = useText();
  const sport = useSport();
  const played = {
    mega: roster && Boolean(roster.megaPlayerId),
    wildcard: roster && Boolean(roster.wildcardBoosterId),
  };
  return (
    <dl className={styles.header}>
      <KeyValueRow label={t('kestrum')}>
        <RosterKestrum roster={roster} />
      </KeyValueRow>
      {(['mega', 'wildcard'] as const).map((kind) => (
        <KeyValueRow key={kind} label={t('boosterPlayed', { booster: sport.boosterName(kind) })}>
          {yesNo(t, played[kind])}
        </KeyValueRow>
      ))}
    </dl>
  );
}

const shapes = [1, 2, 3, 4, 5, 6];

function Activities({ roster, period }: Pick<HubPanelProps, 'roster' | 'period'>) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const scope = useSeasonScope();
  const cost = useSeason()?.substitutionCost ?? 0;
  const { userId, userExternalId, slot, gamePeriodId } = roster ?? {};
  const team =
    scope && userId && userExternalId && slot && gamePeriodId
      ? { ...scope, userId, userExternalId, slot, gamePeriodId }
      : undefined;
  const { rows, status, error, isFetching, isFetched, refresh } = useStore('activities', team);
  const shown = rows.filter((activity) => !period || activity.gamePeriodId === period.id);
  const isAwaited = isFetching && !isFetched && !shown.length; // what is known may be of other periods
  if (team && (status === 'loading' || isAwaited)) return shapes.map((key) => <Skeleton key={key} height={150} />);
  if (error && !shown.length) return <ErrorState onRetry={refresh} />;
  if (shown.length) {
    return (
      <ul className={styles.list}>
        {shown.map((activity) => (
          <li key={activity.id}>
            <ActivityCard activity={activity} substitutionCost={cost} />
          </li>
        ))}
      </ul>
    );
  }
  return <EmptyState title={t('noActivities', { period: formatNoun(period ? gamePeriodWord : t('season')) })} />;
}
