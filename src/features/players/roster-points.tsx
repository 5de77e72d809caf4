// A team's points in its game period: the total, and the events of each player.
import { useState } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { openPeriodId, useSeason } from '../../foundation/season/scope';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useLiveScores } from '../../foundation/season/use-live-scores';
import { useSession } from '../../foundation/store/session';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import type { Event } from '../../models/event';
import { OVERALL } from '../../shared/rosters';
import { eventLinesOf, groupListBy, pointsOf } from '../../shared/scoring';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { EmptyState, ErrorState, LoadingState } from '../../ui/kit/states';
import { bonusOf, eventsOf, usePickScores, useRosterEvents } from './pick-scores';
import { PlayerEventsCard } from './player-events-card';
import { PointsBreakdown } from './points-breakdown';
import styles from './roster-points.module.css';

export function RosterPointsSummary({ roster }: { roster: ShownRoster }) {
  const { rows, status } = useRosterEvents(roster);
  // A team without `slotInfo` counts as 0 points, while a lineup passes undefined, so that the
  // breakdown can tell "none yet" from "doesn't apply".
  const seasonPoints = roster.type === 'team' ? (roster.slotInfo?.overallScore ?? 0) : undefined; // a lineup is of one day
  // Null means that there is no score, which differs from a score of 0. The return comes before
  // the sums, so neither a bonus nor a deduction is passed beside a missing total.
  if (roster.gameweekScore === null) return <PointsBreakdown total={null} events={[]} season={seasonPoints} />;
  // The bonus is worked out pick by pick, from the events that `eventsOf` finds for him in the
  // shared rows, and then added up. A sum of 0 is passed on as undefined.
  const bonus = roster.pickedPlayers.reduce((sum, pick) => sum + bonusOf(pick, roster, eventsOf(pick, rows)), 0);
  // While the rows load, `events` is undefined rather than an empty list, which would mean that
  // nothing happened. The deduction is held as a positive number and passed with its sign turned:
  // 4 becomes -4.
  return (
    <PointsBreakdown
      total={roster.gameweekScore}
      events={status === 'loading' ? undefined : rows}
      boosters={bonus || undefined}
      substitutions={-roster.deductedScore}
      season={seasonPoints}
    />
  );
}

interface RosterEventsListProps {
  roster: ShownRoster;
  /** Shows the season first, for a game period without points so far. */
  isSeasonFirst?: boolean;
}

/** The events of the team's game period. For the user's own teams also those of the season, with all players of the slot. */
export function RosterEventsList({ roster, isSeasonFirst = false }: RosterEventsListProps) {
  const t = useText();
  const { gamePeriodWord } = useSport();
  const isOwn = roster.userId === useSession()?.userId;
  // The prop sets the first state and isn't read again, so a later change of it doesn't move the
  // switch. The switch works with indexes: 0 is the game period (false), 1 the season (true).
  const [isSeason, setIsSeason] = useState(isSeasonFirst);
  // One of the two lists is mounted at a time, so the season's reads begin when that list is first
  // shown, and the local state of its cards is lost on switching back.
  return (
    <section>
      <div className={styles.head}>
        <h2 className={styles.title}>{t('events')}</h2>
        {roster.type === 'team' && isOwn && (
          <SegmentedSwitch
            label={t('timeframe')}
            labels={[gamePeriodWord, t('season')]}
            selected={Number(isSeason)}
            onTap={(index) => setIsSeason(index === 1)}
          />
        )}
      </div>
      <div className={styles.list}>
        {isSeason ? <SeasonEvents roster={roster} /> : <PeriodEvents roster={roster} />}
      </div>
    </section>
  );
}

/**
 * Starts from the picked players, so each of them gets a card, even without events, in the order
 * of the roster. `SeasonEvents` starts from the events instead and sorts by points.
 */
function PeriodEvents({ roster }: { roster: ShownRoster }) {
  const { scoreOf, isFailed, refresh } = usePickScores(roster);
  if (isFailed) return <ErrorState onRetry={refresh} />;
  return roster.pickedPlayers.map((pick) => (
    <PlayerEventsCard
      key={pick.playerId}
      player={pick.player}
      {...scoreOf(pick)}
      kind={roster.type}
      gamePeriodId={roster.gamePeriodId}
      roster={roster}
    />
  ));
}

/**
 * Groups the slot's events by player, adds up each group and puts the highest sum first: with
 * events of 10 and 5 for one player and 12 for another, the first leads by 15 to 12. Players who
 * have left the team are included if they have events here. The player's data comes from the first
 * event of his group and may be null, so the id of the group serves as the key.
 */
function SeasonEvents({ roster }: { roster: ShownRoster }) {
  const t = useText();
  // The returned value isn't needed here, as the events are read from the store below.
  useLiveScores({ id: OVERALL });
  const { competitionUuid, seasonUuid, type, slot } = roster;
  // The key has no game period, so the list is the same whichever period of the slot the roster
  // belongs to.
  const events = useStore('slotEvents', { competitionUuid, seasonUuid, type, slot });
  return (
    <ListStates
      list={events}
      resetKey={`${type} ${slot}`}
      loading={<LoadingState />}
      empty={<EmptyState title={t('noEvents')} message={t('playersScorePointsOnEvents')} />}
    >
      {(rows) => (
        <>
          <SeasonSummary roster={roster} events={rows} />
          {[...groupListBy(rows, ({ playerId }) => playerId)]
            .map(([id, playerEvents]) => ({
              id,
              playerEvents,
              score: pointsOf(playerEvents),
              player: playerEvents[0]?.player ?? null,
            }))
            .sort((a, b) => b.score - a.score)
            .map(({ id, playerEvents, score, player }) => (
              <PlayerEventsCard
                key={id}
                player={player}
                score={score}
                lines={eventLinesOf(playerEvents)}
                kind={type}
                gamePeriodId={OVERALL}
              />
            ))}
        </>
      )}
    </ListStates>
  );
}

/** Explains the points of the season. The part that neither events nor substitutions explain was added by boosters. */
function SeasonSummary({ roster, events }: { roster: ShownRoster; events: readonly Event[] }) {
  const { competitionUuid, seasonUuid, slot } = roster;
  const scope = { competitionUuid, seasonUuid };
  const season = useSeason();
  // The latest team has the latest total.
  const newestRoster = useStore(
    'roster',
    season && { ...scope, type: 'team', slot, gamePeriodId: openPeriodId(season) },
  );
  // The scope has no slot, so this brings the summaries of the user's other slots too; the sum of
  // the costs has to filter them.
  const summaries = useStore('rosterSummaries', scope);
  // Without the summaries the cost is unknown, and the boosters derived from it would be wrong, so
  // nothing is shown. The cards of the players below don't depend on this.
  if (summaries.status === 'error') return null;
  // Both reads have to be there before the boosters are derived: a missing cost or an old total
  // would show up as a wrong booster part.
  if (newestRoster.status === 'loading' || summaries.status === 'loading') return <PointsBreakdown />;
  // If the newest team has no row, the total of the given roster stands in for it.
  const total = (newestRoster.rows[0] ?? roster).slotInfo?.overallScore ?? 0;
  const cost = summaries.rows.reduce((sum, summary) => (summary.slot === slot ? sum + summary.deductedScore : sum), 0);
  // The total is events plus boosters minus cost, so the boosters are what remains: 120.5 + 8 -
  // 110.3 gives 18.2. Rounding to two decimals removes the floating-point residue, which would
  // otherwise keep a remainder of zero from becoming undefined in the next line.
  const boosters = Math.round((total + cost - pointsOf(events)) * 100) / 100;
  return <PointsBreakdown total={total} events={events} boosters={boosters || undefined} substitutions={-cost} />;
}
