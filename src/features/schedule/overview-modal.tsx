// The panel about a game period: its next session, then its circuit, schedule and standings; or the calendar, to choose another one.
import type { ReactNode } from 'react';
import { useCompetition, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { BarButton } from '../../ui/kit/bar-button';
import { CountryFlag } from '../../ui/kit/country-flag';
import { Deadline } from '../../ui/kit/deadline';
import { GamePeriodLabel } from '../../ui/kit/game-period-label';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { usePanelSteps } from '../../ui/kit/panel-steps';
import { Skeleton } from '../../ui/kit/skeleton';
import { Tabs } from '../../ui/kit/tabs';
import { CircuitPage } from './circuit-page';
import { GamePeriodCalendar } from './game-period-calendar';
import styles from './overview-modal.module.css';
import type { PeriodRef } from './period-ref';
import { SessionDaysList } from './session-days';
import { SessionScheduleList } from './session-schedule';
import { useFixtureName, usePeriodFixtures } from './use-period-fixtures';

/**
 * Switches one panel between the calendar and the overview of a single period. `usePanelSteps`
 * holds the id of the open period; no id means the calendar, and choosing a row there calls `show`
 * with the new id. The overview then loads the period for its head and standings, while the
 * circuit and schedule tabs load their own data by id. The standings are imported lazily, apart
 * from this module.
 */
const StandingsView = lazyComponent(async () => (await import('../standings')).StandingsView);

export function GamePeriodOverviewModal({ period }: { period?: PeriodRef }) {
  const t = useText();
  // The whole season has no overview of its own, so `OVERALL` is treated like no period and the
  // panel begins with the calendar.
  const { openId, lastOpenId, goBack, show } = usePanelSteps(period?.id === OVERALL ? undefined : period?.id);
  // The period passed in keeps its parent, which a day needs to be found. One chosen in the
  // calendar comes as a bare id and gets a null parent, which matches the list the calendar itself
  // reads.
  const periodRef = openId === period?.id ? period : openId && { id: openId, parentId: null };
  const calendar = <BarButton icon="season" aria-label={t('calendar')} onPress={() => show(undefined)} />;
  return (
    <ModalPanel
      title={t(openId ? 'overview' : 'calendar')}
      actions={openId && calendar}
      onBack={goBack}
      step={openId}
      width={560}
      height={680}
      padded={false}
    >
      {periodRef && openId ? (
        <PeriodOverview key={openId} periodRef={periodRef} />
      ) : (
        <GamePeriodCalendar lastOpenId={lastOpenId} onSelect={show} />
      )}
    </ModalPanel>
  );
}

/**
 * The caller gives this component the period's id as its key, so another period starts with fresh
 * state.
 */
function PeriodOverview({ periodRef }: { periodRef: PeriodRef }) {
  const t = useText();
  const competition = useCompetition();
  const period = usePeriod(periodRef);
  const { hasSessions } = useSport();
  // The circuit belongs to the weekend, hence the parent's id, while the schedule takes the period
  // itself. The circuit tab comes first where the competition has that feature; otherwise the
  // schedule leads.
  const tabs = [
    ...(competition?.features.includes('circuit')
      ? [
          {
            id: 'circuit',
            label: t('circuit'),
            content: <CircuitPage gamePeriodId={periodRef.parentId ?? periodRef.id} />,
          },
        ]
      : []),
    {
      id: 'schedule',
      label: t('schedule'),
      content: hasSessions ? <SessionScheduleList periodRef={periodRef} /> : <SessionDaysList periodRef={periodRef} />,
    },
    { id: 'standings', label: t('standings'), content: <StandingsView period={period} /> },
  ];
  return (
    <>
      <Head period={period}>{hasSessions && <NextSession gamePeriodId={periodRef.id} />}</Head>
      <Tabs label={t('overview')} tabs={tabs} staysInSight />
    </>
  );
}

/**
 * Days aren't looked for in the plain season list: with a parent, the query is narrowed to that
 * parent's children. A day "d1" under "w1" is sought among the rows for parentIds ["w1"]. The
 * result is undefined until the row is there, and the users of it must cope with that.
 */
function usePeriod({ id, parentId }: PeriodRef) {
  const scope = useSeasonScope();
  const { rows } = useStore('gamePeriods', scope && (parentId ? { ...scope, parentIds: [parentId] } : scope));
  return rows.find((row) => row.id === id);
}

function Head({ period, children }: { period: ReturnType<typeof usePeriod>; children: ReactNode }) {
  const season = useSeason();
  // A day may lack a country of its own, so its parent's is the fallback.
  const country = period?.countryId ?? period?.parent?.countryId;
  return (
    <header className={styles.head} data-theme="dark">
      <h3 className={styles.name}>
        {country && <CountryFlag code={country} size={24} height={18} />}
        <span>{period ? (period.name ?? period.shortName) : <Skeleton width={180} />}</span>
      </h3>
      <p className={styles.now}>
        <GamePeriodLabel period={period} season={season} />
        {!period?.isCancelled && children}
      </p>
    </header>
  );
}

/** The running session, or else the next one and the time until it starts. */
function NextSession({ gamePeriodId }: { gamePeriodId: string }) {
  const t = useText();
  const nameOf = useFixtureName();
  const { rows: sessions } = usePeriodFixtures(gamePeriodId);
  // The rows are in order of start time, so if two sessions count as started, `findLast` picks the
  // one that began later, while `find` below picks the earliest one to come.
  const running = sessions.findLast(({ status }) => status === 'started');
  const next = sessions.find(({ status }) => status === 'upcoming');
  // A running session wins over the next one and is shown without a countdown. If nothing runs and
  // the next session has no start time, nothing is shown.
  if (running) return <span className={styles.next}>{nameOf(running)}</span>;
  return (
    next?.kickoffAt && (
      <span className={styles.next}>
        <span className={styles.word}>{t('next')}</span>
        {nameOf(next)}
        <Deadline time={next.kickoffAt} />
      </span>
    )
  );
}
