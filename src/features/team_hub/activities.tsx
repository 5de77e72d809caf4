// `Activities` passes what was done with a team to its children, the latest first, or shows why there is nothing.
import type { ReactNode } from 'react';
import type { ReadRow } from '../../data/reads';
import { useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { type BoosterKind, boosterKinds } from '../../shared/boosters';
import { Skeleton } from '../../ui/kit/skeleton';
import { EmptyState, ErrorState } from '../../ui/kit/states';
import type { HubPanelProps } from './hub-panel';

export type Activity = ReadRow<'activities'>;

export const boosterOf = ({ type }: Pick<Activity, 'type'>): BoosterKind | undefined =>
  boosterKinds.find((kind) => kind === type);

/** What a substitution cost in points: 0, or a negative number. */
export const penaltyOf = (
  { cost, isUsingWildcard }: Pick<Activity, 'cost' | 'isUsingWildcard'>,
  costInPoints: number,
) => (cost && !isUsingWildcard ? -costInPoints : 0);

interface ActivitiesProps extends Pick<HubPanelProps, 'roster'> {
  /** Shows only this period. If undefined, all up to that of the team. */
  period?: HubPanelProps['period'];
  children: (activities: readonly Activity[]) => ReactNode;
}

const skeletonKeys = [1, 2, 3, 4, 5, 6];

export function Activities({ roster, period, children }: ActivitiesProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const scope = useSeasonScope();
  const { userId, userExternalId, slot, gamePeriodId } = roster ?? {};
  const activitiesArgs =
    scope && userId && userExternalId && slot && gamePeriodId
      ? { ...scope, userId, userExternalId, slot, gamePeriodId }
      : undefined;
  const { rows, status, error, isFetching, isFetched, refresh } = useStore('activities', activitiesArgs);
  const shownRows = rows.filter((activity) => !period || activity.gamePeriodId === period.id);
  const isAwaited = isFetching && !isFetched && !shownRows.length; // the cache may hold only other periods
  if (activitiesArgs && (status === 'loading' || isAwaited))
    return skeletonKeys.map((key) => <Skeleton key={key} height={150} />);
  if (error && !shownRows.length) return <ErrorState onRetry={refresh} />;
  if (shownRows.length) return children(shownRows);
  return <EmptyState title={t('noActivities', { period: formatNoun(period ? gamePeriodWord : t('season')) })} />;
}
