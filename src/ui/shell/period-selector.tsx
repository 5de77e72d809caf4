// `PeriodSelector` chooses the game period, or the whole season, that a page or a part of it is about.
//
//   const periods = useOfferedPeriods();
//   <PeriodSelector periods={periods} selected={periodId} onSelect={setPeriodId} hasOverall />
import type { ReactNode } from 'react';
import { nameOfDay } from '../../foundation/season/period-text';
import { useCompetition, useSeason } from '../../foundation/season/scope';
import { type AppText, useSportRules, useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { isUpcoming, sectionOf } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import { useBreakpoint } from '../kit/breakpoints';
import { classNames } from '../kit/class-names';
import { CountryFlag } from '../kit/country-flag';
import { DeadlineOnLastDay } from '../kit/deadline';
import { GamePeriodLabel } from '../kit/game-period-label';
import { Icon, type IconName } from '../kit/icon';
import { KitButton } from '../kit/kit-button';
import type { KitMenuEntry } from '../kit/kit-menu';
import { Skeleton } from '../kit/skeleton';
import styles from './period-selector.module.css';

export type ShownPeriod = Pick<GamePeriod, 'id' | 'name' | 'shortName' | 'state' | 'isCancelled' | 'startsAt'> &
  Partial<Pick<GamePeriod, 'countryId' | 'parentId'>>;

interface PeriodSelectorProps<Period> {
  /** Undefined while they are loading. */
  periods: readonly Period[] | undefined;
  /** A period's id, or "overall". */
  selected: string | undefined;
  onSelect: (id: string) => void;
  /** Offers the whole season too. */
  hasOverall?: boolean;
  /** The periods for which this is false are greyed. */
  canSelect?: (period: Period) => boolean;
  /** If false, only shows the period, as for a contest, which has a single one. */
  enabled?: boolean;
  icon?: IconName;
  className?: string;
}

export function PeriodSelector<Period extends ShownPeriod>(props: PeriodSelectorProps<Period>) {
  const { periods, selected, onSelect, hasOverall, canSelect, enabled = true, icon, className } = props;
  const t = useText();
  const { gamePeriodWord } = useSportRules(useCompetition());
  const prompt = periods?.length === 0 ? t('noEvents') : t('selectPrefix') + gamePeriodWord;
  const season = useSeason();
  const isWide = useBreakpoint() >= 768;
  const isOverall = selected === OVERALL;
  const period = periods?.find(({ id }) => id === selected);
  const periodName = nameOfDay(period) || (isWide && period?.name) || period?.shortName || period?.name;
  const name = isOverall ? t('overall') : periodName;

  const content = (
    <>
      {isOverall ? <Icon name="overall" size={20} /> : icon ? <Icon name={icon} size={20} /> : flagOf(period)}
      <span className={styles.name}>
        <Skeleton loading={!periods} width={120}>
          {name ?? prompt}
        </Skeleton>
      </span>
      {!isOverall && (period || !periods) && (
        <UntilStart period={period}>
          <GamePeriodLabel period={period} season={season} />
        </UntilStart>
      )}
    </>
  );
  if (!enabled) return <div className={classNames(styles.selector, className)}>{content}</div>;

  const row = (choice: Period) => ({
    value: choice.id,
    label: choice.name ?? choice.shortName ?? '', // in full: the user may not know the short names
    leading: flagOf(choice),
    trailing: <GamePeriodLabel period={choice} season={season} />,
    selected: choice === period,
    enabled: canSelect?.(choice) ?? true,
  });
  const entries: KitMenuEntry[] = [
    ...(hasOverall ? [{ value: OVERALL, label: t('overall'), icon: 'overall' as const, selected: isOverall }] : []),
    ...sectionsOf(periods ?? [], season, t).flatMap(({ heading, rows }) => [{ heading }, ...rows.map(row)]),
  ];
  return (
    <KitButton
      kind="text"
      variant="dark"
      size="custom"
      className={classNames(styles.selector, className)}
      enabled={entries.length > 0}
      label={name ?? prompt}
      aria-label={periods ? undefined : prompt}
      menu={{ width: 'anchor', entries, onSelected: onSelect }}
    >
      {content}
      <Icon name="chevronDown" size={20} />
    </KitButton>
  );
}

/** On the last day before the start, shows how long teams can still be picked. */
const UntilStart = ({ period, children }: { period: ShownPeriod | undefined; children: ReactNode }) =>
  period?.startsAt && isUpcoming(period) && !period.isCancelled ? (
    <DeadlineOnLastDay time={period.startsAt}>{children}</DeadlineOnLastDay>
  ) : (
    children
  );

const flagOf = (period: ShownPeriod | undefined) =>
  period?.countryId && <CountryFlag code={period.countryId} size={24} border />;

/** What is to come, what is being played, what is over; each in the order in which the periods were given. */
function sectionsOf<Period extends ShownPeriod>(periods: readonly Period[], season: Season | undefined, t: AppText) {
  return (['upcoming', 'live', 'finished'] as const)
    .map((section) => ({
      heading: t(section),
      rows: periods.filter((period) => sectionOf(period, season) === section),
    }))
    .filter(({ rows }) => rows.length > 0);
}
