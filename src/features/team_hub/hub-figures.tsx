// Small figures of a team that several of its tabs show.
import { useSeason } from '../../foundation/scope';
import type { ShownRoster } from '../../foundation/shown-roster';
import { type AppText, useFormat } from '../../l10n';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import styles from './hub-figures.module.css';

/** "Yes" or "No", and a dash where there is no team to say it of. */
export const yesNo = (t: AppText, value: boolean | undefined) => (value === undefined ? '-' : t(value ? 'yes' : 'no'));

interface KestrumLeftProps {
  used: number;
  limit: number;
  /** Points that they cost. */
  cost?: number;
}

/** How many substitutions are left, and of how many: "1/3". What the back end didn't tell is -1. */
export const KestrumLeft = ({ used, limit, cost = 0 }: KestrumLeftProps) =>
  used < 0 || limit < 0 ? (
    '-'
  ) : (
    <span className={styles.kestrum} data-exceeded={used > limit || undefined}>
      {cost > 0 && <SignedValueText value={-cost} colored />}
      {limit - used}/{limit}
    </span>
  );

export function RosterKestrum({ roster }: { roster: ShownRoster | undefined }) {
  const season = useSeason();
  if (!roster) return '-';
  const { wildcardBoosterId, wildcardBooster, substitutionsCount, deductedScore } = roster;
  const limit = wildcardBoosterId ? season?.substitutionsPerGameweekWithWildcard : season?.substitutionsPerGameweek;
  return <KestrumLeft used={substitutionsCount} limit={wildcardBooster?.value ?? limit ?? 0} cost={deductedScore} />;
}

/** Money of a team; the cache writes -1 for what the back end didn't tell. */
export function TeamMoney({ amount = -1 }: { amount: number | undefined }) {
  const { formatTeamValue } = useFormat();
  return formatTeamValue(amount < 0 ? null : amount);
}
