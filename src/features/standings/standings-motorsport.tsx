// The standings of drivers and teams, with their fantasy points or their points in the championship.
import { useMemo, useState } from 'react';
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { ListStates } from '../../foundation/season/list-states';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import { now } from '../../shared/clock';
import { playerShortName } from '../../shared/players';
import { BarButton } from '../../ui/kit/bar-button';
import { PlayerImage } from '../../ui/kit/player-image';
import { RowName } from '../../ui/kit/row-name';
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import { type StatColumn, StatTable } from '../../ui/kit/stat-table';
import { EmptyState } from '../../ui/kit/states';
import { TeamChip } from '../../ui/kit/team-image';
import { PlayerFollowToggle, type ShownPlayer, showPlayerModal, usePlayersList } from '../players';
import styles from './standings.module.css';
import { rankAll, type StandingsPeriod, showsPickPercentages } from './standings-rows';

/**
 * The switch works with indexes and the state with names: `modes.indexOf(mode)` turns the name
 * into the selected segment and `modes[index]` turns a tap back. Both read this array, so its
 * order is that of the segments. Each entry is also used as a text key for its label.
 */
const modes = ['fantasy', 'official'] as const;
type StandingsMode = (typeof modes)[number];
/**
 * One row as `rankAll` returns it. `standing` is undefined for a competitor who is only in the
 * players list, so code that reads points from it needs a fallback.
 */
type Line = { id: string; rank: string; competitor: ShownPlayer; standing: { points: number } | undefined };

export function MotorsportStandings({ period }: { period?: StandingsPeriod }) {
  const t = useText();
  const sport = useSport();
  const scope = useSeasonScope();
  const positions = useStore('pitchPositions', scope);
  // An index into `positions.rows`, not an id, because the switch reports indexes. It starts at
  // the first position.
  const [positionIndex, setPositionIndex] = useState(0);
  const [mode, setMode] = useState<StandingsMode>('fantasy');
  const [isStarredOnly, setStarredOnly] = useState(false);
  const columns = useColumns(mode, period);
  // Undefined while the positions aren't loaded or there are none. `ListStates` then gets the list
  // of positions with its rows emptied, so that their loading or failure is shown rather than a
  // list of players without a position.
  const position = positions.rows[positionIndex];
  const players = usePlayersOf(position?.id, isStarredOnly);
  return (
    <>
      <div className={styles.tools}>
        {positions.rows.length > 0 && (
          <SegmentedSwitch
            label={t('standings')}
            labels={positions.rows.map(sport.positionFilterName)}
            selected={positionIndex}
            onTap={setPositionIndex}
          />
        )}
        <SegmentedSwitch
          label={t('points')}
          labels={modes.map((one) => t(one))}
          selected={modes.indexOf(mode)}
          onTap={(index) => setMode(modes[index] ?? 'fantasy')}
        />
        <BarButton
          icon="portfolio"
          aria-label={t('onlyStarred')}
          selected={isStarredOnly}
          onPress={() => setStarredOnly(!isStarredOnly)}
        />
      </div>
      <ListStates
        list={position ? players : { ...positions, rows: [] }}
        resetKey={undefined}
        loading={<StatTable label={t('standings')} columns={columns} />}
        empty={
          isStarredOnly ? (
            <EmptyState icon="portfolio" title={t('nobodyStarred')} message={t('starPlayerTourDescription')} />
          ) : (
            <EmptyState title={t('noDataCurrentlyAvailable')} />
          )
        }
      >
        {(rows) => <StatTable label={t('standings')} columns={columns} rows={rows} press={press} />}
      </ListStates>
    </>
  );
}

/**
 * Kept outside the component because it needs nothing but the line. A blank competitor, or one
 * without a team, can't be pressed.
 */
const press = ({ competitor }: Line) => ({
  onPress: () => void showPlayerModal(competitor),
  enabled: !competitor.isBlank && competitor.team !== null,
});

/** With `isStarredOnly`, the ranks remain those among all. */
function usePlayersOf(positionId: string | undefined, isStarredOnly: boolean) {
  // The scope can be undefined at first. It is then handed on as it is, and the sorting is added
  // only to a scope that exists.
  const scope = useSeasonScope();
  const standings = useStore('standings', scope);
  // The order matters for competitors without a standing: `rankAll` appends them in the order
  // given here, so those with more points come first among them.
  const players = usePlayersList(scope && { ...scope, sort: { field: 'points', direction: 'desc' } });
  const starred = useStore('favouritePlayers', scope).rows;
  const rows = useMemo(() => {
    // Used for standings, whose player can be null, and for plain players. A null player that
    // slips through while `positionId` is undefined does no harm, since `rankAll` drops standings
    // without a competitor.
    const isOfPosition = (player: ShownPlayer | null) => player?.positionId === positionId;
    // The position is filtered before ranking, so that ranks count within it. If the standings
    // hold driver A, team B and driver C, the drivers' list gives A #01 and C #02, not #03.
    const ranked = rankAll<(typeof standings.rows)[number], ShownPlayer>(
      standings.rows.filter(({ player }) => isOfPosition(player)),
      ({ player }) => player,
      players.rows.filter(isOfPosition),
    );
    // The `id` of a line is that of its competitor, set by `rankAll`, which is why it can be
    // compared with `playerId`. This must run on the ranked rows: filtering earlier would number
    // the starred ones from #01.
    const isStarred = ({ id }: Line) => starred.some(({ playerId }) => playerId === id);
    return isStarredOnly ? ranked.filter(isStarred) : ranked;
  }, [standings.rows, players.rows, starred, positionId, isStarredOnly]);
  const isLoaded = !['loading', 'error'].includes(standings.status);
  // The first case that fits wins. Standings that are loading or failed decide alone. After that,
  // a single row is enough for 'ready': with empty standings and two loaded players, both are
  // listed. With no rows, the star filter explains an empty list, and otherwise the players list
  // tells whether more is to come.
  const status = !isLoaded ? standings.status : rows.length ? 'ready' : isStarredOnly ? 'empty' : players.status;
  return { rows, status, refresh: standings.refresh };
}

function useColumns(mode: StandingsMode, period: StandingsPeriod | undefined): StatColumn<Line>[] {
  const t = useText();
  const { formatShare, formatTenths } = useFormat();
  const season = useSeason();
  const { hasBikes } = useCompetitionLook();
  // The clock is read on each render, outside the memo. Only the resulting boolean is a
  // dependency, so the columns are rebuilt when the answer changes and not whenever time passes.
  const showsPercentages = showsPickPercentages(period, season, now());
  return useMemo(() => {
    // Built apart from the others because it is spread into the list only if `showsPercentages` is
    // true.
    const share: StatColumn<Line> = {
      id: 'share',
      label: t('pickedPercentage'),
      width: 52,
      align: 'end',
      cell: ({ competitor }) => formatShare(competitor.pickedPercentage),
    };
    return [
      {
        id: 'name',
        label: `# ${t('championship')}`, // the ranks are those of the championship, also beside fantasy points
        width: 140,
        isName: true,
        // The rank was fixed before the rows got here, so switching between fantasy and official
        // points changes the figures but neither the ranks nor the order.
        cell: ({ rank, competitor }) => (
          <RowName
            picture={
              <>
                <span className={styles.rank}>{rank}</span>
                <PlayerImage player={competitor} hasBikes={hasBikes} width={30} className={styles.picture} />
              </>
            }
            detail={competitor.team && <TeamChip team={competitor.team} />}
          >
            {playerShortName(competitor)}
          </RowName>
        ),
      },
      {
        id: 'points',
        label: t('points'),
        width: 48,
        align: 'end',
        // A competitor without a standing has 0 official points. The fantasy score comes from the
        // competitor itself and needs no standing.
        cell: ({ competitor, standing }) => (
          <strong>{formatTenths(mode === 'official' ? (standing?.points ?? 0) : competitor.seasonScore)}</strong>
        ),
      },
      ...(showsPercentages ? [share] : []),
      {
        id: 'star',
        label: '',
        width: 44,
        isAction: true,
        cell: ({ competitor }) => <PlayerFollowToggle player={competitor} />,
      },
    ];
  }, [t, formatShare, formatTenths, hasBikes, showsPercentages, mode]);
}
