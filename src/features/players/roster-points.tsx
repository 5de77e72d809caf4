// What a team has scored in its game period: the sum of it, and player by player the events that brought it.
import type { ReadRow } from '../../data/reads';
import { useCompetitionLook } from '../../foundation/competition-look';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import type { Event } from '../../models/event';
import { boosterKinds } from '../../shared/boosters';
import { playerName } from '../../shared/players';
import { eventLinesOf, pointsOf } from '../../shared/scoring';
import { ListRow } from '../../ui/kit/list-row';
import { PlayerImage } from '../../ui/kit/player-image';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { ErrorState } from '../../ui/kit/states';
import { TeamChip } from '../../ui/kit/team-image';
import { EventsTable } from './events-table';
import { PointsBreakdown } from './points-breakdown';
import styles from './roster-points.module.css';
import { showPlayerModal } from './show-player-modal';

type Roster = ReadRow<'roster'>;
type Pick = Roster['pickedPlayers'][number];

const useRosterEvents = ({ competitionUuid, seasonUuid, id, externalId, gamePeriodId }: Roster) =>
  useStore('rosterEvents', { competitionUuid, seasonUuid, rosterId: id, externalId, gamePeriodId });

const eventsOf = ({ playerId }: Pick, events: readonly Event[]) =>
  events.filter((event) => event.playerId === playerId);

const boostersOf = ({ playerId }: Pick, { turboPlayerId, megaPlayerId }: Roster) =>
  boosterKinds.filter((kind) => playerId === { turbo: turboPlayerId, mega: megaPlayerId, wildcard: null }[kind]);

/** What boosters have added to the points of a player. */
const bonusOf = (pick: Pick, roster: Roster, events: readonly Event[]) =>
  events.length && boostersOf(pick, roster).length ? pick.score - pointsOf(events) : 0;

export function RosterPointsSummary({ roster }: { roster: Roster }) {
  const { rows, status } = useRosterEvents(roster);
  const bonus = roster.pickedPlayers.reduce((sum, pick) => sum + bonusOf(pick, roster, eventsOf(pick, rows)), 0);
  return (
    <PointsBreakdown
      total={roster.gameweekScore}
      events={status === 'loading' ? undefined : rows}
      boosters={bonus || undefined}
      substitutions={-roster.deductedScore}
      season={roster.slotInfo?.overallScore ?? 0}
    />
  );
}

export function RosterEventsList({ roster }: { roster: Roster }) {
  const t = useText();
  const { rows, status, refresh } = useRosterEvents(roster);
  return (
    <section className={styles.events}>
      <h2 className={styles.title}>{t('events')}</h2>
      {status === 'error' ? (
        <ErrorState onRetry={refresh} />
      ) : (
        roster.pickedPlayers.map((pick) => (
          <PlayerEventsCard
            key={pick.playerId}
            pick={pick}
            roster={roster}
            events={status === 'loading' ? undefined : eventsOf(pick, rows)}
          />
        ))
      )}
    </section>
  );
}

interface PlayerEventsCardProps {
  pick: Pick;
  roster: Roster;
  events: readonly Event[] | undefined;
}

function PlayerEventsCard({ pick, roster, events }: PlayerEventsCardProps) {
  const t = useText();
  const sport = useSport();
  const { formatNames } = useFormat();
  const isRider = useCompetitionLook().playerPlaceholder === 'rider';
  const { player, score } = pick;
  const { type: kind, gamePeriodId } = roster;
  const name = player ? playerName(player) : t('unknown');
  const bonus = events && bonusOf(pick, roster, events);
  const boosters = formatNames(boostersOf(pick, roster).map((booster) => sport.boosterName(booster)));
  return (
    <article className={styles.card}>
      <ListRow
        title={name}
        subtitle={<TeamChip team={player?.team ?? null} />}
        leading={player && <PlayerImage player={player} isRider={isRider} width={36} />}
        trailing={<SignedValueText value={score} colored className={styles.score} />}
        onPress={player ? () => void showPlayerModal(player, { kind, gamePeriodId }) : undefined}
      />
      <div className={styles.lines}>
        {events?.length === 0 ? (
          <p className={styles.none}>{t('noEvents')}</p>
        ) : (
          <EventsTable
            label={name}
            lines={
              events && [
                ...eventLinesOf(events),
                ...(bonus ? [{ type: 'boosters', name: boosters, total: bonus }] : []),
              ]
            }
          />
        )}
      </div>
    </article>
  );
}
