// The rows of the standings, with their ranks.
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { isUpcoming } from '../../shared/game-period-status';

export type StandingsPeriod = Pick<GamePeriod, 'isShortTerm' | 'order' | 'state'>;

/** Competitors without a standing come last. The rank is the position in this list. */
export function rankAll<Standing, Ranked extends { id: string }>(
  standings: readonly Standing[],
  competitorOf: (standing: Standing) => Ranked | null | undefined,
  competitors: readonly Ranked[],
) {
  const ranked = standings.flatMap((standing) => {
    const competitor = competitorOf(standing);
    return competitor ? [{ competitor, standing }] : [];
  });
  const rankedIds = new Set(ranked.map(({ competitor }) => competitor.id));
  const others = competitors
    .filter(({ id }) => !rankedIds.has(id))
    .map((competitor) => ({ competitor, standing: undefined }));
  return [...ranked, ...others].map((row, index) => ({ ...row, id: row.competitor.id, rank: rankText(index + 1) }));
}

interface Grouped {
  rank: string;
  standing: { group: string | null } | undefined;
}

/** Ranks begin anew in each conference. Rows without one come last. */
export function conferencesOf<Row extends Grouped>(rows: readonly Row[]) {
  const groupOf = ({ standing }: Grouped) => standing?.group || null;
  const groups = [...new Set(rows.map(groupOf))].sort((a, b) => Number(a === null) - Number(b === null));
  if (groups.filter((group) => group !== null).length < 2) return [{ group: null, rows }];
  return groups.map((group) => ({
    group,
    rows: rows.filter((row) => groupOf(row) === group).map((row, index) => ({ ...row, rank: rankText(index + 1) })),
  }));
}

const rankText = (rank: number) => `#${String(rank).padStart(2, '0')}`;

/** Whether to show how many teams have picked a player: not before the first teams are locked. */
export function showsPickPercentages(
  period: StandingsPeriod | undefined,
  season: Pick<Season, 'startsAt'> | undefined,
  now: number,
) {
  if (!period) return season !== undefined && season.startsAt.getTime() <= now;
  return period.isShortTerm ? !isUpcoming(period) : period.order > 1;
}
