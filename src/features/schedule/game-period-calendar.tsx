// `GamePeriodCalendar` lists the season's game periods: running, upcoming and past ones.
import { ListStates } from '../../foundation/season/list-states';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useKitText, useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import { sectionOf } from '../../shared/game-period-status';
import { CountryFlag } from '../../ui/kit/country-flag';
import { GamePeriodLabel } from '../../ui/kit/game-period-label';
import { Icon } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import type { RowPress } from '../../ui/kit/row-target';
import { EmptyState } from '../../ui/kit/states';
import { TabLabel } from '../../ui/kit/tab-label';
import styles from './game-period-calendar.module.css';

/**
 * Sorts the season's game periods into sections and reports the id of the one that is pressed.
 * `sectionOf` decides where a period belongs, both for the grouping and for the label in the row,
 * so the two agree. The message for an empty calendar is a component of its own because the
 * session lists show it too.
 */
export function NoEventsMessage() {
  const t = useText();
  return <EmptyState icon="noEvents" title={t('noEventsAvailable').toUpperCase()} />;
}

interface GamePeriodCalendarProps {
  /** The game period that was open last: its row gets the focus. */
  lastOpenId: string | undefined;
  onSelect: (periodId: string) => void;
}

export function GamePeriodCalendar({ lastOpenId, onSelect }: GamePeriodCalendarProps) {
  const t = useText();
  const season = useSeason();
  const list = useStore('gamePeriods', useSeasonScope());
  // `toReversed` makes a copy, so the store's rows keep their order for the other two sections.
  // Past periods thus run the opposite way: rows 1, 2, 3 that are all finished are listed as 3, 2,
  // 1.
  const latestFirst = list.rows.toReversed();
  // The ids have two uses: they are compared with the result of `sectionOf`, and they are the text
  // keys of the headings. A change to one must suit both.
  const sections = [
    { id: 'live', periods: list.rows },
    { id: 'upcoming', periods: list.rows },
    { id: 'finished', periods: latestFirst },
  ] as const;
  // Sections without periods are dropped, so no heading stands alone. If rows exist but none falls
  // into a section, the list isn't empty for `ListStates`, which is why the empty message is
  // needed a second time inside it.
  const filledSections = sections
    .map(({ id, periods }) => ({ id, periods: periods.filter((period) => sectionOf(period, season) === id) }))
    .filter(({ periods }) => periods.length > 0);
  return (
    <ListStates list={list} resetKey="calendar" empty={<NoEventsMessage />}>
      {() =>
        filledSections.length ? (
          filledSections.map(({ id, periods }) => (
            <section key={id} className={styles.section}>
              <TabLabel>{t(id)}</TabLabel>
              {periods.map((period) => (
                <PeriodRow
                  key={period.id}
                  period={period}
                  wasOpen={period.id === lastOpenId}
                  onPress={() => onSelect(period.id)}
                />
              ))}
            </section>
          ))
        ) : (
          <NoEventsMessage />
        )
      }
    </ListStates>
  );
}

/**
 * `press` collects `wasOpen` and `onPress` and hands them to `ListRow` untouched.
 */
function PeriodRow({ period, ...press }: RowPress & { period: GamePeriod }) {
  const kit = useKitText();
  const season = useSeason();
  const { formatDate } = useFormat();
  const { name, shortName, countryId, startsAt } = period;
  // A cancelled period doesn't count as ahead, so it keeps its label even in the upcoming section;
  // other upcoming periods go without one.
  const isAhead = sectionOf(period, season) === 'upcoming' && !period.isCancelled;
  return (
    <ListRow
      title={name ?? shortName ?? kit('toBeConfirmed')}
      subtitle={startsAt ? formatDate('day', startsAt) : kit('toBeConfirmed')}
      leading={countryId && <CountryFlag code={countryId} size={28} border />}
      trailing={
        <>
          {!isAhead && <GamePeriodLabel period={period} season={season} />}
          <Icon name="chevronRight" size={16} />
        </>
      }
      {...press}
    />
  );
}
