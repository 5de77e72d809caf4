// Two teams of a game period side by side, player by player; each row opens to what both have scored, and why.
import type { ReactNode } from 'react';
import type { ReadRow } from '../../data/reads';
import { useCompetitionLook } from '../../foundation/competition-look';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { playerName, playerShortName } from '../../shared/players';
import { eventLinesOf } from '../../shared/scoring';
import { AccordionGroup } from '../../ui/kit/accordion';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { PlayerImage } from '../../ui/kit/player-image';
import { PositionBadge } from '../../ui/kit/position-badge';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { EmptyState, ErrorState, LoadingState } from '../../ui/kit/states';
import { alignPickedPlayers } from './align-picks';
import styles from './entrant-comparison.module.css';
import { useEntrantTeam } from './entrant-lineup';
import { useEntrantHistory } from './entrant-modal';
import { type BoardGame, type BoardPeriod, type Entrant, useBoardPeriods } from './leaderboard-view';
import type { Team } from './live-team';

type Pick = Team['pickedPlayers'][number];

interface EntrantComparisonProps {
  entrants: readonly Entrant[];
  game: BoardGame;
  periodId: string;
}

export function EntrantComparison({ entrants, game, periodId }: EntrantComparisonProps) {
  const t = useText();
  const period = useBoardPeriods(game)?.find(({ id }) => id === periodId);
  const [first, second] = entrants;
  return (
    <ModalPanel title={t('comparingTeams')} width={640} height={760} padded={false}>
      {period && first && second ? (
        <Comparison first={first} second={second} game={game} period={period} />
      ) : (
        <LoadingState />
      )}
    </ModalPanel>
  );
}

interface ComparisonProps {
  first: Entrant;
  second: Entrant;
  game: BoardGame;
  period: BoardPeriod;
}

function Comparison({ first, second, game, period }: ComparisonProps) {
  const t = useText();
  const sides = [useSide(first, game, period), useSide(second, game, period)] as const;
  const [one, other] = sides;
  const failed = sides.find(({ status }) => status === 'error');
  const isLoading = sides.some(({ status }) => status === 'loading');
  return (
    <>
      <div className={styles.entrants}>
        {sides.map((side) => (
          <Head key={`${side.entrant.userId} ${side.entrant.slot}`} {...side} />
        ))}
      </div>
      {failed ? (
        <ErrorState onRetry={failed.refresh} />
      ) : isLoading ? (
        <LoadingState />
      ) : one.model || other.model ? (
        <Players first={one.model} second={other.model} />
      ) : (
        <EmptyState title={t('noTeamPickedFor', { period: period.shortName ?? period.name ?? '' })} />
      )}
    </>
  );
}

function useSide(entrant: Entrant, game: BoardGame, period: BoardPeriod) {
  const history = useEntrantHistory(entrant, game);
  const position = history.rows.find(({ gamePeriodId }) => gamePeriodId === period.id)?.position;
  return { entrant, position, ...useEntrantTeam(entrant, game, period) };
}

function Head({ entrant, position, model: team }: ReturnType<typeof useSide>) {
  const sport = useSport();
  const { formatDecimal, formatPoints } = useFormat();
  return (
    <section className={styles.entrant}>
      <h3 className={styles.name}>{entrant.teamName}</h3>
      <p className={styles.user}>{entrant.username}</p>
      <p className={styles.figures}>
        <b>{formatPoints(team?.gameweekScore)}</b>
        {position !== undefined && <span>#{formatDecimal(position)}</span>}
        {team?.megaPlayerId && <BoosterBadge kind="mega" sport={sport} />}
        {team?.wildcardBoosterId && <BoosterBadge kind="wildcard" sport={sport} display="image" />}
      </p>
    </section>
  );
}

function useEvents(team: Team | undefined) {
  const { rows, status, refresh } = useStore(
    'rosterEvents',
    team && {
      competitionUuid: team.competitionUuid,
      seasonUuid: team.seasonUuid,
      rosterId: team.id,
      externalId: team.externalId,
      gamePeriodId: team.gamePeriodId,
    },
  );
  return { rows, refresh, isLoading: team !== undefined && status === 'loading', isFailed: status === 'error' };
}

/** Who has no team in this game period leaves that side empty. */
function Players({ first, second }: { first: Team | undefined; second: Team | undefined }) {
  const t = useText();
  const [ownEvents, otherEvents] = [useEvents(first), useEvents(second)];
  const failed = [ownEvents, otherEvents].find(({ isFailed }) => isFailed);
  const items = alignPickedPlayers(first?.pickedPlayers ?? [], second?.pickedPlayers ?? []).map(([one, other]) => {
    const scored = [eventsOf(one, ownEvents.rows), eventsOf(other, otherEvents.rows)];
    return {
      key: `${one?.playerId}-${other?.playerId}`,
      header: (
        <span className={styles.pair}>
          <Person pick={one} />
          <Person pick={other} />
        </span>
      ),
      body: failed ? (
        <ErrorState onRetry={failed.refresh} />
      ) : ownEvents.isLoading || otherEvents.isLoading ? (
        <LoadingState />
      ) : scored.some(({ length }) => length) ? (
        <div className={styles.pair}>
          <Lines pick={one} events={scored[0] ?? []} />
          <Lines pick={other} events={scored[1] ?? []} />
        </div>
      ) : (
        <p className={styles.none}>{t('noEvents')}</p>
      ),
    };
  });
  return <AccordionGroup items={items} />;
}

const eventsOf = (pick: Pick | undefined, events: readonly ReadRow<'rosterEvents'>[]) =>
  events.filter(({ playerId }) => playerId === pick?.playerId);

function Person({ pick }: { pick: Pick | undefined }) {
  const sport = useSport();
  const isRider = useCompetitionLook().playerPlaceholder === 'rider';
  if (!pick) return <span className={styles.person}>-</span>;
  const { player, pitchPosition, score } = pick;
  return (
    <span className={styles.person}>
      {player && <PlayerImage player={player} isRider={isRider} width={30} />}
      <span className={styles.words}>
        <span className={styles.player}>{player ? playerShortName(player) : '-'}</span>
        <span className={styles.score}>
          {pitchPosition && <PositionBadge>{sport.positionAbbreviation(pitchPosition)}</PositionBadge>}{' '}
          <SignedValueText value={score} hidePlus colored unit />
        </span>
      </span>
    </span>
  );
}

function Lines({ pick, events }: { pick: Pick | undefined; events: readonly ReadRow<'rosterEvents'>[] }): ReactNode {
  const t = useText();
  if (!events.length) return <p className={styles.none}>{pick && t('noEvents')}</p>;
  return (
    <ul className={styles.lines} aria-label={pick?.player ? playerName(pick.player) : undefined}>
      {eventLinesOf(events).map(({ type, name, count, total }) => (
        <li key={type} className={styles.line}>
          <span>
            <b>x{count}</b> {name}
          </span>
          <SignedValueText value={total} colored />
        </li>
      ))}
    </ul>
  );
}
