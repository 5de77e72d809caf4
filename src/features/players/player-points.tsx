// A player's points in a game period or in the season, event by event.
import { type ReactNode, useState } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { rosterLabel, useText } from '../../l10n';
import type { Event } from '../../models/event';
import { OVERALL } from '../../shared/rosters';
import { eventLinesOf, pointsOf } from '../../shared/scoring';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { EmptyState } from '../../ui/kit/states';
import { EventsTable } from './events-table';
import { loadingUntilComplete } from './loading-until-complete';
import { useBoosterNames, useLatestBonus } from './pick-scores';
import styles from './player-points.module.css';
import { PointsBreakdown } from './points-breakdown';
import type { ShownPlayer } from './shown-player';

interface PlayerPointsProps {
  player: ShownPlayer;
  /** "overall" for the season. */
  gamePeriodId: string;
  /** The team from which the player's panel was opened. */
  roster?: ShownRoster;
}

/**
 * The events are queried for one period or for the season, then pass through
 * `loadingUntilComplete` before `ListStates` picks what to show. While they load, `PointsDetails`
 * is rendered without events, so the season's score is readable at once and the layout stays the
 * same when the rows arrive.
 */
export function PlayerPoints({ player, gamePeriodId, roster }: PlayerPointsProps) {
  const t = useText();
  const scope = useSeasonScope();
  // Spread into the query below, so that a query for the season has no `gamePeriodId` key at all,
  // rather than one with the value "overall".
  const period = gamePeriodId === OVERALL ? {} : { gamePeriodId };
  const events = useStore('playerEvents', scope && { ...scope, playerId: player.id, ...period });
  // Events of the season are complete when they add up to the score the player already carries:
  // with a `seasonScore` of 50 and rows worth 42, some are still to come. For a single period
  // there is no such total to compare with, so its rows pass as they are.
  const isComplete = (rows: readonly Event[]) => gamePeriodId !== OVERALL || pointsOf(rows) === player.seasonScore;
  // Boosters belong to a roster of one period, so the bonus is left out when another period is
  // selected. Without a roster, the comparison is undefined against a string, which is false, and
  // `roster` is known to be set in the element after it.
  const teamBonus = roster?.gamePeriodId === gamePeriodId && (
    <TeamBonus player={player} roster={roster} events={events.rows} />
  );
  return (
    <ListStates
      list={loadingUntilComplete(events, isComplete)}
      resetKey={gamePeriodId}
      loading={<PointsDetails seasonPoints={player.seasonScore} />}
      empty={<EmptyState title={t('noEvents')} message={t('playersScorePointsOnEvents')} />}
    >
      {(rows) => (
        <PointsDetails
          events={rows}
          seasonPoints={gamePeriodId === OVERALL ? pointsOf(rows) : player.seasonScore}
          teamBonus={teamBonus}
        />
      )}
    </ListStates>
  );
}

interface PointsDetailsProps {
  events?: readonly Event[];
  seasonPoints: number;
  teamBonus?: ReactNode;
}

/**
 * Serves both for loading and for loaded events. Undefined `events` makes the breakdown and the
 * table get undefined as well, which differs from an empty list.
 */
function PointsDetails({ events, seasonPoints, teamBonus }: PointsDetailsProps) {
  const t = useText();
  const sport = useSport();
  // Undefined stands for all sessions. The switch has "all" at index 0, so its labels are one
  // ahead of `sessions`: tapping index 2 chooses `sessions[1]`, and tapping 0 reads
  // `sessions[-1]`, which is undefined and so clears the choice.
  const [chosenSession, choose] = useState<string>();
  // Sorted by code like the rows of `PointsBreakdown`, so both list the sessions in the same
  // order. Without events the set is empty, which also hides the switch.
  const sessions = [...new Set(events?.map(({ fixtureType }) => fixtureType))].sort();
  // The choice is looked up among the sessions at hand instead of being used directly. If the rows
  // change to a period without the chosen session, this is undefined and all events are shown, not
  // an empty table.
  const session = sessions.find((one) => one === chosenSession);
  return (
    <>
      <PointsBreakdown total={events && pointsOf(events)} events={events} season={seasonPoints} />
      {teamBonus}
      <section className={styles.events}>
        <h3 className={styles.title}>{t('events')}</h3>
        {sessions.length > 1 && (
          <SegmentedSwitch
            label={t('sessions')}
            labels={[t('all'), ...sessions.map(sport.sessionName)]}
            selected={session === undefined ? 0 : sessions.indexOf(session) + 1}
            onTap={(index) => choose(sessions[index - 1])}
          />
        )}
        <EventsTable
          hasHead
          label={t('events')}
          lines={events && eventLinesOf(events.filter((event) => !session || event.fixtureType === session))}
        />
      </section>
    </>
  );
}

/** What boosters add for the team. They don't change the player's own points. */
function TeamBonus({ player, roster, events }: { player: ShownPlayer; roster: ShownRoster; events: readonly Event[] }) {
  const t = useText();
  const booster = useBoosterNames()(player.id, roster);
  const bonus = useLatestBonus(roster, player.id, events);
  // Compared with 0 explicitly, since `bonus && …` would print a "0" on the page where nothing
  // should be.
  return (
    bonus !== 0 && (
      <dl className={styles.inTeam}>
        <KeyValueRow label={t('boosterInTeam', { booster, team: rosterLabel(t, roster) })}>
          <SignedValueText value={bonus} colored />
        </KeyValueRow>
      </dl>
    )
  );
}
