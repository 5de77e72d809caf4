// A team's figures: its points, substitutions, boosters and value.
import type { ReactNode } from 'react';
import { useSport } from '../../foundation/season/sport';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { hasPlayed, type OptionalBoosterKind, optionalBoosterKinds } from '../../shared/boosters';
import { boosterIcons } from '../../ui/kit/booster-badge';
import type { IconName } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import { BoosterPlaysLeft, type PlaysLeftProps, RosterSubstitutionsLeft, TeamMoney, yesNo } from './hub-figures';
import type { HubPanelProps } from './hub-panel';
import styles from './stats-tab.module.css';

/**
 * A missing `period` stands for the whole season. It swaps the first card and, as `isOverall`,
 * changes what the second one says about boosters.
 */
export const RosterStatsTab = ({ type, slot, period, roster }: HubPanelProps) => (
  <div className={styles.cards}>
    {period ? <PeriodCard roster={roster} /> : <SeasonCard roster={roster} />}
    <BoostersCard type={type} slot={slot} roster={roster} isOverall={!period} />
  </div>
);

type CardProps = Pick<HubPanelProps, 'roster'>;

/**
 * Shows two scores of the same roster: `score` is the one before substitutions are counted,
 * `gameweekScore` the one after. Without a roster both figures are still listed, and
 * `formatPoints` gets undefined.
 */
function PeriodCard({ roster }: CardProps) {
  const t = useText();
  const { formatPoints } = useFormat();
  return (
    <Card title={useSport().gamePeriodWord}>
      <Figure icon="points" title={t('points')} subtitle={t('beforeSubstitutions')}>
        {formatPoints(roster?.score)}
      </Figure>
      <Figure icon="gauge" title={t('kestrum')}>
        <RosterSubstitutionsLeft roster={roster} />
      </Figure>
      <Figure icon="points" title={t('points')} subtitle={t('afterSubstitutions')}>
        {formatPoints(roster?.gameweekScore)}
      </Figure>
    </Card>
  );
}

/**
 * The season's points aren't a field of the roster itself but of its `slotInfo`, which may be
 * missing.
 */
function SeasonCard({ roster }: CardProps) {
  const t = useText();
  const { formatPoints } = useFormat();
  // Tells two cases apart: without a roster `formatPoints` gets undefined, while a roster without
  // an overall score counts as 0.
  return (
    <Card title={t('season')}>
      <Figure icon="points" title={t('totalPoints')}>
        {formatPoints(roster && (roster.slotInfo?.overallScore ?? 0))}
      </Figure>
    </Card>
  );
}

/**
 * For the season, each optional booster shows how many plays are left, looked up by `type` and
 * `slot`. For a single period it shows whether this roster has played it. The money figures below
 * are read from the roster in both cases.
 */
function BoostersCard({
  type,
  slot,
  roster,
  isOverall,
}: CardProps & Pick<HubPanelProps, 'type' | 'slot'> & { isOverall: boolean }) {
  const t = useText();
  // The kind serves as the key in both branches, which is enough because a list holds only one
  // sort of row at a time.
  return (
    <Card title={gameKindLabel(t, type)}>
      {optionalBoosterKinds.map((kind) =>
        isOverall ? (
          <PlaysLeft key={kind} kind={kind} type={type} slot={slot} />
        ) : (
          <PlayedBooster key={kind} kind={kind} roster={roster} />
        ),
      )}
      <Figure icon="value" title={t('teamValue')}>
        <TeamMoney amount={roster?.teamValue} />
      </Figure>
      <Figure icon="budget" title={t('remainingBudget')}>
        <TeamMoney amount={roster?.remainingBudget} />
      </Figure>
      <Figure icon="value" title={t('totalValue')}>
        <TeamMoney amount={roster?.budget} />
      </Figure>
    </Card>
  );
}

/**
 * Answers for one booster in one period, from the roster alone.
 */
function PlayedBooster({ kind, roster }: CardProps & { kind: OptionalBoosterKind }) {
  const t = useText();
  const booster = useSport().boosterName(kind);
  // Without a roster `yesNo` gets undefined and not `false`, so a roster that isn't there isn't
  // passed off as a booster that wasn't played.
  return (
    <Figure icon={boosterIcons[kind]} title={t('boosterPlayed', { booster })}>
      {yesNo(t, roster && hasPlayed(roster, kind))}
    </Figure>
  );
}

/**
 * Only `kind` is needed here for the icon and the title. The other props go on to
 * `BoosterPlaysLeft` unchanged, so a prop added to `PlaysLeftProps` needs no change in this
 * component.
 */
function PlaysLeft({ kind, ...team }: PlaysLeftProps) {
  const t = useText();
  const booster = useSport().boosterName(kind);
  return (
    <Figure icon={boosterIcons[kind]} title={t('boosterPlaysLeft', { booster })}>
      <BoosterPlaysLeft kind={kind} {...team} />
    </Figure>
  );
}

const Card = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className={styles.card}>
    <h2 className={styles.title}>{title}</h2>
    {children}
  </section>
);

/**
 * The shared row of all the cards. The figure comes in as children, so it can be a formatted text
 * or a component that gets its own data, such as `BoosterPlaysLeft`.
 */
const Figure = ({
  icon,
  title,
  subtitle,
  children,
}: {
  icon: IconName;
  title: string;
  subtitle?: string;
  children: ReactNode;
}) => <ListRow icon={icon} title={title} subtitle={subtitle} trailing={<b className={styles.value}>{children}</b>} />;
