// Small figures of a team, for its tabs.
import { useBoosterTime } from '../../foundation/season/booster-time';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { type AppText, useFormat } from '../../l10n';
import { isBoosterLeft, type OptionalBoosterKind } from '../../shared/boosters';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import styles from './hub-figures.module.css';
import type { HubPanelProps } from './hub-panel';

/** "Yes", "No", or a dash if there is no team. */
export const yesNo = (t: AppText, value: boolean | undefined) => (value === undefined ? '-' : t(value ? 'yes' : 'no'));

interface SubstitutionsLeftProps {
  used: number;
  limit: number;
  /** In points, as a positive number. */
  cost?: number;
}

/** How many substitutions are left, and of how many: "1/3". The game calls this "Kestrum". A dash if a number is unknown (-1). */
export const SubstitutionsLeft = ({ used, limit, cost = 0 }: SubstitutionsLeftProps) =>
  used < 0 || limit < 0 ? (
    '-'
  ) : (
    <span className={styles.kestrum} data-exceeded={used > limit || undefined}>
      {cost > 0 && <SignedValueText value={-cost} colored />}
      {limit - used}/{limit}
    </span>
  );

export function RosterSubstitutionsLeft({ roster }: { roster: ShownRoster | undefined }) {
  const season = useSeason();
  if (!roster) return '-';
  const { wildcardBoosterId, wildcardBooster, substitutionsCount, deductedScore } = roster;
  const limit = wildcardBoosterId ? season?.substitutionsPerGameweekWithWildcard : season?.substitutionsPerGameweek;
  return (
    <SubstitutionsLeft used={substitutionsCount} limit={wildcardBooster?.value ?? limit ?? 0} cost={deductedScore} />
  );
}

export interface PlaysLeftProps extends Pick<HubPanelProps, 'type' | 'slot'> {
  kind: OptionalBoosterKind;
}

/** How often a booster can still be played, as the picker counts it: without those of the season's other half. */
export function BoosterPlaysLeft({ kind, type, slot }: PlaysLeftProps) {
  const sport = useSport();
  const scope = useSeasonScope();
  const time = useBoosterTime();
  const { rows } = useStore('boosters', scope && { ...scope, slot });
  const playsLeft = rows.filter(
    (booster) => booster.type === kind && booster.allowedRosterTypes.includes(type) && isBoosterLeft(booster, time),
  ).length;
  return (
    <>
      {playsLeft} <BoosterBadge kind={kind} sport={sport} size={22} isActive={playsLeft > 0} />
    </>
  );
}

/** Money of a team. The cache has -1 if the back end didn't send it. */
export function TeamMoney({ amount = -1 }: { amount: number | undefined }) {
  const { formatTeamValue } = useFormat();
  return formatTeamValue(amount < 0 ? null : amount);
}
