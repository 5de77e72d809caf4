// The standings of teams that play matches: one table, or one for each conference.
import { useMemo } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { type AppTextKey, type Formats, useFormat, useText } from '../../l10n';
import type { Standing } from '../../models/standing';
import type { Team } from '../../models/team';
import { RowName } from '../../ui/kit/row-name';
import { type StatColumn, StatTable } from '../../ui/kit/stat-table';
import { TeamChip } from '../../ui/kit/team-image';
import styles from './standings.module.css';
import { conferencesOf, rankAll } from './standings-rows';

/**
 * These names serve twice: as fields of a standing and as keys of `figures`. That lets a cell read
 * its value with the id of its column.
 */
type Figure = 'wins' | 'defeats' | 'percentage' | 'points';
type RankedTeam = Pick<Team, 'id' | 'shortName' | 'abbreviation' | 'primaryColor' | 'onPrimaryColor'>;
/**
 * A standing whose team is null is skipped by `rankAll` and takes no rank.
 */
type TeamStanding = Pick<Standing, Figure | 'group'> & { team: RankedTeam | null };

/** What counts in each sport. */
const figuresOf = {
  basketball: ['wins', 'defeats', 'percentage'],
  football: ['points'],
} satisfies Record<string, Figure[]>;

interface FigureColumn {
  label: AppTextKey;
  width: number;
  text: (value: number, formats: Formats) => string;
}

/**
 * The record type demands an entry for each `Figure`, so a new figure doesn't compile until its
 * label, width and format are given here.
 */
const figures: Record<Figure, FigureColumn> = {
  wins: { label: 'wins', width: 44, text: (value, { formatDecimal }) => formatDecimal(value) },
  defeats: { label: 'losses', width: 50, text: (value, { formatDecimal }) => formatDecimal(value) },
  percentage: { label: 'winShare', width: 38, text: (value, { formatWinShare }) => formatWinShare(value) },
  points: { label: 'points', width: 56, text: (value, { formatTenths }) => formatTenths(value) },
};

/**
 * Taken from the keys of `figuresOf`, which `satisfies` keeps exact. A sport added there is
 * accepted here without another change.
 */
type TeamSport = keyof typeof figuresOf;

export function TeamStandings({ sport }: { sport: TeamSport }) {
  const scope = useSeasonScope();
  const standings = useStore('standings', scope);
  const teams = useStore('teams', scope);
  // Once the standings are in, the list takes its status from the teams and its rows from the
  // standings, so the tables wait for both. Until then the standings' own list is passed, and
  // their loading or failure is what shows.
  const isLoaded = ['ready', 'empty'].includes(standings.status); // without standings, the teams are listed with zeros
  return (
    <ListStates
      list={isLoaded ? { ...teams, rows: standings.rows } : standings}
      resetKey={undefined}
      loading={<TeamStandingsTables sport={sport} />}
    >
      {(rows) => <TeamStandingsTables sport={sport} standings={rows} teams={teams.rows} />}
    </ListStates>
  );
}

interface TeamStandingsTablesProps {
  sport: TeamSport;
  /** Left out while they are loading. */
  standings?: readonly TeamStanding[];
  /** All teams of the season. */
  teams?: readonly RankedTeam[];
}

export function TeamStandingsTables({ sport, standings, teams = [] }: TeamStandingsTablesProps) {
  const t = useText();
  // Left undefined while the standings are missing, but an empty array is ranked like any other,
  // which lists the teams alone. `rankAll` first numbers the teams across the whole list;
  // `conferencesOf` numbers them again only if there are at least two conferences.
  const conferences = useMemo(
    () => standings && conferencesOf(rankAll(standings, ({ team }) => team, teams)),
    [standings, teams],
  );
  // Rows without a conference get no title, and `Table` then uses its general headings.
  const titleOf = (group: string | null) =>
    group === null ? undefined : t(group === 'eastern' ? 'easternConference' : 'westernConference');
  // A table without `rows` serves as the placeholder, with the same columns as the loaded one.
  if (!conferences) return <Table sport={sport} />;
  return conferences.map(({ group, rows }) => <Table key={group} sport={sport} title={titleOf(group)} rows={rows} />);
}

type Line = { id: string; rank: string; competitor: RankedTeam; standing: TeamStanding | undefined };

/**
 * The title does two jobs: it names the table and replaces the heading of the name column. That is
 * how tables of different conferences are told apart on the page.
 */
function Table({ sport, title, rows }: { sport: TeamSport; title?: string; rows?: readonly Line[] }) {
  const t = useText();
  const formats = useFormat();
  const columns = useMemo(
    (): StatColumn<Line>[] => [
      {
        id: 'name',
        label: title ?? `# ${t('team')}`,
        width: 120,
        isName: true,
        cell: ({ rank, competitor }) => (
          <RowName
            picture={
              <>
                <span className={styles.rank}>{rank}</span>
                <TeamChip team={competitor} />
              </>
            }
          >
            {competitor.shortName}
          </RowName>
        ),
      },
      ...figuresOf[sport].map((id): StatColumn<Line> => {
        const { label, width, text } = figures[id];
        // `id` picks both the field of the standing and its format. A team without a standing
        // shows a formatted 0 in each column.
        return { id, label: t(label), width, align: 'end', cell: ({ standing }) => text(standing?.[id] ?? 0, formats) };
      }),
    ],
    [t, formats, sport, title],
  );
  return <StatTable label={title ?? t('standings')} columns={columns} rows={rows} rowHeight={48} />;
}
